import { IOrvuV2SDK, type OrvuV2SdkAdapter } from '../host-interface/OrvuV2SdkAdapter'
import { orvuDepsContainer } from '../kernel/di/container'

/** Each start has a container of its own. */
const hosts = new WeakMap<object, OrvuV2SdkAdapter>()

/** What the SDK offers to hosts such as this one. The container makes a new one for each who asks, with its listeners. */
export function host(): OrvuV2SdkAdapter {
  const known = hosts.get(orvuDepsContainer)
  if (known) return known
  const made = orvuDepsContainer.get(IOrvuV2SDK)
  hosts.set(orvuDepsContainer, made)
  return made
}

/** After each of these, what is selected may have another look. */
export const lookEvents = [
  'stage.setActElements',
  'stage.goBackActions',
  'stage.redoActions',
  'event.dataChange',
  'element.textInput.selectChange',
  'element.Table.updateStatus',
  'element.Table.setActCells',
  'element.Topic.selectStatusChange',
  'element.Poetry.editModeChange',
].map((name) => (listener: () => void) => {
  host().on(name, listener)
  return { dispose: () => host().off(name, listener) }
})
