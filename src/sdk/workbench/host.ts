import { IOrvuV2SDK } from '../host-interface/OrvuV2SdkAdapter'
import { orvuDepsContainer } from '../kernel/di/container'

/** What the SDK offers to hosts such as this one. */
export const host = () => orvuDepsContainer.get(IOrvuV2SDK)

/** For `useRedrawOn`: after each of these, what is selected may have another look. */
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
