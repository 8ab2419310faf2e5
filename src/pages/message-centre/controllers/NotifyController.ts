/*
 * Pulls what the message centre has only announced. Chat messages are left to the chat controllers
 * or to the synchronisation in BaseController, while notices and commands are paged here: each
 * page stores its highest number in SeqMapManager, is emitted, and leads to a request from that
 * number on. Once nothing is unread, a closing request of size 0 follows. One PullProgress travels
 * through the pages of a pull and ends it when nothing new comes.
 */
import { bytesToText, type RoomCommand, type SingleCommand } from '@shared/message-packets'
import { ImNotifyType } from '../request/ImNotifyType'
import { SeqMapManager } from '../request/SeqMapManager'
import type { CallContext } from '../request/types'
import { type BaseController, highest } from './BaseController'
import type { ChatController } from './ChatController'
import { type ImEmitter, ImEvent, type Notice, TargetType, type TextCommand } from './imEvents'
import { PullProgress } from './PullProgress'

interface NotifyParts {
  client: ImEmitter
  baseController: BaseController
  singleMessageController: ChatController
  groupMessageController: ChatController
  chatroomController: ChatController
}

/** How far a kind of message has been read that belongs to no conversation. */
const noticesKey = 'pullUnReadNotify'
/**
 * Both keys share a map with the ids of conversations and rooms, so they must differ from all of
 * those.
 */
const singleCommandsKey = 'singleNotify'

/** Fetches messages, commands and notices once the message centre announces them. */
export class NotifyController {
  constructor(private readonly parts: NotifyParts) {}

  updateSingleMessageController(controller: ChatController) {
    // Changes the object given to the constructor, so others that hold the same object see the new
    // controller too.
    this.parts.singleMessageController = controller
  }

  updateGroupMessageController(controller: ChatController) {
    this.parts.groupMessageController = controller
  }

  updateChatroomController(controller: ChatController) {
    this.parts.chatroomController = controller
  }

  pullMessages({ target_type, target_id, size }: { target_type: number; target_id: string; size: number }) {
    // Rooms are pulled by their own controller; single and group conversations take the
    // synchronisation below, and other types are ignored.
    if (target_type === TargetType.room) return this.parts.chatroomController.pull(target_id, size)
    if (target_type !== TargetType.single && target_type !== TargetType.group) return
    // This is the number that handleSyncMessage looks up as well, so its fallback to ack_seq
    // changes nothing here.
    const ack_seq = SeqMapManager.get(target_id)
    this.parts.baseController.handleSyncMessage({ target_type, target_id, ack_seq }, size)
  }

  /** After a drop the centre tells what it could not deliver. */
  pullMissedMessages({ notify_id, notify_data }: Notice) {
    if (notify_id !== ImNotifyType.DISCONNECT) return
    for (const { uid, seq_id, size } of notify_data.single ?? []) {
      // Stored before the pull, which asks from the number in the map.
      SeqMapManager.saveToSeqMap(uid, seq_id)
      this.parts.singleMessageController.pull(uid, size)
    }
    for (const { gid, seq_id, size } of notify_data.group ?? []) {
      SeqMapManager.saveToSeqMap(gid, seq_id)
      this.parts.groupMessageController.pull(gid, size)
    }
  }

  /** Notices that must arrive. */
  pullNotices({ size }: { size: number }, async = false, progress = new PullProgress()) {
    const seq_id = SeqMapManager.get(noticesKey)
    const onSuccess = ({ notify = [], unread }: { notify?: Notice[]; unread: number }, context: CallContext) => {
      // A notice without a seq_id counts as 0, so 4, none and 7 store 7.
      SeqMapManager.saveToSeqMap(noticesKey, highest(notify.map(({ notify_data }) => notify_data.seq_id ?? 0)))
      this.parts.client.emit(ImEvent.NOTICE_RECV, [notify, context])
      if (!(unread > 0)) this.pullNotices({ size: 0 }, true)
      else if (!progress.isStuck(notify, seq_id, SeqMapManager.get(noticesKey))) {
        // Keeps the size of the first request; only the starting number moves on, as it is read
        // anew from the map.
        this.pullNotices({ size }, async, progress)
      }
    }
    this.parts.baseController.ask({
      method: 'pullMustArriveNotify',
      data: { data: { size, seq_id }, onSuccess },
      async,
    })
  }

  pullSingleCommands(size: number, topic: string, async = false, progress = new PullProgress()) {
    const seqid = SeqMapManager.get(singleCommandsKey)
    const onSuccess = ({ datas, unread }: { datas: SingleCommand[]; unread: number }, context: CallContext) => {
      // Ends the exchange at the reply to the closing request. Without it, a reply with unread 0
      // would send another closing request, and so on without end.
      if (size === 0) return
      SeqMapManager.saveToSeqMap(singleCommandsKey, highest(datas.map((command) => command.seqid)))
      // Pulled commands are emitted one at a time, in the same form as a pushed one.
      for (const command of datas) this.parts.client.emit(ImEvent.SINGLE_CMD_RECV, [withText(command), context])
      if (unread === 0) this.pullSingleCommands(0, topic, true)
      else if (!progress.isStuck(datas, seqid, SeqMapManager.get(singleCommandsKey))) {
        this.pullSingleCommands(size, topic, async, progress)
      }
    }
    this.parts.baseController.ask({ method: 'pullSingleReq', data: { data: { size, seqid }, onSuccess }, topic, async })
  }

  pullRoomCommands(
    { roomid, size }: { roomid: number; size: number },
    topic: string,
    async = false,
    progress = new PullProgress(),
  ) {
    const seqid = SeqMapManager.get(roomid)
    const onSuccess = ({ datas, unread }: { datas: RoomCommand[]; unread: number }, context: CallContext) => {
      if (size === 0) return
      // An empty page has no first command to name the room and emits no event, but it still
      // counts for isStuck below.
      if (datas.length > 0) {
        // Stored under the room that the first command names, yet read back under roomid, so the
        // page has to belong to the room that was asked for.
        SeqMapManager.saveToSeqMap(datas[0].roomid, highest(datas.map((command) => command.seqid)))
        this.parts.client.emit(ImEvent.ROOM_CMD_RECV, [datas.map(withText), context])
      }
      // With unread at 0 the closing request reports the number just stored; its own reply stops
      // at the check for size 0.
      if (unread === 0) this.pullRoomCommands({ roomid, size: 0 }, topic, true)
      else if (!progress.isStuck(datas, seqid, SeqMapManager.get(roomid))) {
        this.pullRoomCommands({ roomid, size }, topic, async, progress)
      }
    }
    const data = { size, seqid, roomid }
    this.parts.baseController.ask({ method: 'pullRoomReq', data: { data, onSuccess }, topic, async })
  }
}

export function withText<Command extends { msg: Uint8Array }>(command: Command): TextCommand<Command> {
  // Makes a copy, so the command passed in keeps its bytes.
  return { ...command, msg: bytesToText(command.msg) }
}
