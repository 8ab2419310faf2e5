import { Confirm, type ConfirmProps } from '@pages/ui-kit'
import { ChildWindowManager, type PageHandle } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

/**
 * The answer card stays above all windows. Where it would cover the question, it makes room; its tool or the task bar
 * brings it back.
 */
export function openQuestion(question: ConfirmProps, open = Confirm.info) {
  const card = ChildWindowManager.getInstance().get(WindowKey.interaction)
  if (card?.isRunning() && coversMiddle(card.getHandler() as PageHandle)) card.minimize()
  return open(question)
}

function coversMiddle(card: Window) {
  const x = window.screenX + window.outerWidth / 2 - card.screenX
  const y = window.screenY + window.outerHeight / 2 - card.screenY
  return x >= 0 && x <= card.outerWidth && y >= 0 && y <= card.outerHeight
}
