import type { ManagedPage } from '@pages/window-system/ChildWindowManager'
import { windowMessageChannel } from '@pages/window-system/messages/windowMessageChannel'
import { isParentWindow } from '@pages/window-system/pageRelations'
import { WindowKey } from '@shared/window-keys'

interface Message {
  msg: string
}

const messageFromHostPage = 'gateway-message'

const page = globalThis as ManagedPage
const isHostPage = Boolean(page.mixWindow) && isParentWindow()

async function showMessage(message: Message) {
  const toast = await import('@pages/ui-kit/toast/showMessage')
  toast.showGeneralMessage(message)
}

/** The actions of shared stores ask the cloud from the host page, which nobody sees: a window speaks for it. */
export function tellTeacher(message: Message) {
  if (isHostPage) windowMessageChannel.send(messageFromHostPage, message)
  else void showMessage(message)
}

if (page.__cKey__ === WindowKey.main || page.__cKey__ === WindowKey.login) {
  windowMessageChannel.on(messageFromHostPage, (_sender, message: Message) => void showMessage(message))
}
