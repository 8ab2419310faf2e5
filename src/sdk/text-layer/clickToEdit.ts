import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { isMadeOfTouch, watchPress, type PressWatch } from '../kernel/utils/watchPress'
import type { ElementModel } from '../model/ElementModel'
import type { TextEditorHooks } from './BusinessTextEditor'

/**
 * The first click or tap on an element selects it, the next one edits its text; a drag does neither. `host` holds the
 * editor.
 */
export function clickToEdit({ id }: ElementModel, host: HTMLElement): TextEditorHooks {
  const isOnlySelected = () => {
    const [selected, ...others] = serviceAccessor.selectionService.getSelectedElementIds()
    return selected === id && others.length === 0
  }
  let press: (PressWatch & { isSecond: boolean }) | undefined
  const begin = (event: MouseEvent | TouchEvent) => {
    if (!isMadeOfTouch(event)) press = { ...watchPress(event), isSecond: isOnlySelected() }
  }
  // Before the press selects the element.
  host.addEventListener('mousedown', begin, { capture: true })
  host.addEventListener('touchstart', begin, { capture: true, passive: true })
  // An empty text may come with the press that selects its element.
  const isClicked = () => isOnlySelected() && press?.isClick() !== false
  return {
    canFocusWhenClick: isClicked,
    canEnterEditWhenClick: () => isClicked() && press?.isSecond === true,
    canEnterEditWhenPressEnter: isOnlySelected,
    canEnterEditWhenKeyPress: isOnlySelected,
  }
}
