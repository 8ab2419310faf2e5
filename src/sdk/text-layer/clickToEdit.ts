import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { ElementModel } from '../model/ElementModel'
import type { TextEditorHooks } from './BusinessTextEditor'

/** The first click on an element selects it, the next one edits its text. `host` holds the editor. */
export function clickToEdit({ id, ctrlElement }: ElementModel, host: HTMLElement): TextEditorHooks {
  const isOnlySelected = () => {
    const [selected, ...others] = serviceAccessor.selectionService.getSelectedElementIds()
    return selected === id && others.length === 0 && !ctrlElement.getIsMoving()
  }
  let wasOnlySelected = false
  // Before the press selects the element.
  host.addEventListener('mousedown', () => (wasOnlySelected = isOnlySelected()), { capture: true })
  return {
    canFocusWhenClick: isOnlySelected,
    canEnterEditWhenClick: () => wasOnlySelected && isOnlySelected(),
  }
}
