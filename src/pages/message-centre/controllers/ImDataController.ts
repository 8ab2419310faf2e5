/*
 * Routes each push by its method: chats to the controller of their kind, announcements to the
 * NotifyController for pulling, and notices to the client. Other methods are dropped. The
 * controllers are looked up in parts at each push, so one that is replaced there serves from the
 * next push on.
 */
import { ImNotifyType } from '../request/ImNotifyType'
import { SeqMapManager } from '../request/SeqMapManager'
import type { CallContext } from '../request/types'
import type { BaseController } from './BaseController'
import type { ChatController } from './ChatController'
import { type ImEmitter, ImEvent, type Notice, type PushPayload } from './imEvents'
import type { NotifyController } from './NotifyController'

interface ImDataParts {
  client: ImEmitter
  baseController: BaseController
  singleMessageController: ChatController
  groupMessageController: ChatController
  chatroomController: ChatController
  notifyController: NotifyController
  platform(): number | undefined
}

/** Takes pushed chats and notices. */
export class ImDataController {
  constructor(private readonly parts: ImDataParts) {}

  receive({ method, data }: PushPayload, context: CallContext) {
    const { singleMessageController, groupMessageController, chatroomController, notifyController } = this.parts
    switch (method) {
      case 'singleChat':
        return singleMessageController.receive(data, context)
      case 'groupChat':
        return groupMessageController.receive(data, context)
      case 'roomChat':
        return chatroomController.receive(data, context)
      case 'pullMessageNotify':
        return notifyController.pullMessages(data)
      case 'pullUnReadNotify':
        return notifyController.pullNotices(data)
      case 'notify':
        // Acts only on a notice about a disconnect; the client gets the notice in either case.
        notifyController.pullMissedMessages(data)
        return this.takeNotice(data, context)
    }
  }

  private takeNotice(notice: Notice, context: CallContext) {
    const { client, baseController, platform } = this.parts
    // The platforms are compared as text below, so 1 and "1" are the same.
    const isKicked = notice.notify_id === ImNotifyType.KICKED
    // The user has signed in elsewhere with a computer like this.
    if (isKicked && String(notice.notify_data.platform) === String(platform())) {
      baseController.stop()
      SeqMapManager.reset()
    }
    // Also reached after a kick, whether or not it concerned this platform.
    client.emit(ImEvent.NOTICE_RECV, [notice, context])
  }
}
