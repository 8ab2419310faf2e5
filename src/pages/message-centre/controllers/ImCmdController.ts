/*
 * Passes pushed commands to the client with their message bytes turned into text. Announcements
 * that commands are waiting go to the NotifyController, which pulls them, and other methods are
 * ignored.
 */
import { CommandFlag, type RoomCommand, type SingleCommand } from '@shared/message-packets'
import type { CallContext } from '../request/types'
import type { BaseController } from './BaseController'
import { type ImEmitter, ImEvent, type PushPayload } from './imEvents'
import { type NotifyController, withText } from './NotifyController'

/** Takes pushed commands. */
export class ImCmdController {
  constructor(
    private readonly client: ImEmitter,
    private readonly baseController: BaseController,
    private readonly notifyController: NotifyController,
  ) {}

  receive({ method, data, flag = 0 }: PushPayload, context: CallContext) {
    const { topic } = context
    // Tests a single bit, so other flags may be set beside it; a missing flag counts as 0. The
    // acknowledgement is sent before the command is handled, on the topic it came by, and whatever
    // its method is.
    if (flag & CommandFlag.NEED_STATISTIC) {
      const acknowledgement = { method: 'recvCmdAck' }
      this.baseController.ask({ ...acknowledgement, data: { data: acknowledgement }, topic, async: true })
    }
    switch (method) {
      case 'singleCmdData':
        return this.client.emit(ImEvent.SINGLE_CMD_RECV, [withText(data as SingleCommand), context])
      case 'roomCmdData':
        return this.client.emit(ImEvent.ROOM_CMD_RECV, [withText(data as RoomCommand), context])
      case 'singleNotify':
        return this.notifyController.pullSingleCommands(data.size, topic)
      case 'roomNotify':
        return this.notifyController.pullRoomCommands(data, topic)
    }
  }
}
