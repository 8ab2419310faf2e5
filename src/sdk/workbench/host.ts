import { IOrvuV2SDK, type OrvuV2SdkAdapter } from '../host-interface/OrvuV2SdkAdapter'
import type { IDisposable } from '../kernel/base/Disposable'
import { orvuDepsContainer } from '../kernel/di/container'
import { IElementService } from '../kernel/ids/IElementService'
import { textEditorManager } from '../text-layer/textEditorManager'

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

const hostEvents = [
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

/** After each of these, what is selected may have another look. */
export const lookEvents: ((listener: () => void) => IDisposable)[] = [
  ...hostEvents,
  // Formulas get their size and place when they are first drawn, which is no edit.
  (listener) => orvuDepsContainer.get(IElementService).onElementResize(listener),
  // A text that was just pasted tells its formats once it is drawn.
  (listener) => textEditorManager.onTextAdded(listener),
  // Formats go to the chosen letters, and to the whole text once it is left.
  (listener) => textEditorManager.onTextIsEditableChanged(listener),
]
