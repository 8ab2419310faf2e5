/*
 * Turns pushed chat messages into client events and pulls the missing ones, page by page, until
 * nothing is unread. Both receive and pull end in ask, which takes the reading position from
 * SeqMapManager, so numbers have to be stored before it is called. A size of 0 fetches nothing and
 * acknowledges what has arrived. The subclasses supply the pull method and the naming of a
 * conversation; the one for chatrooms also drops messages that are no news and bundles several
 * into one event.
 */
import { SeqMapManager } from '../request/SeqMapManager'
import type { CallContext, OperationArgument } from '../request/types'
import type { BaseController } from './BaseController'
import { type ChatMessage, type ImEmitter, ImEvent } from './imEvents'
import { PullProgress } from './PullProgress'

/** Messages of these types are not acknowledged: the user's own, and one that only the centre gives a meaning. */
const unacknowledgedTypes = [4, 13]

interface PullReply {
  uid?: string
  gid?: string | number
  roomid?: string | number
  data?: ChatMessage[]
  unread: number
}

/** Takes the chat messages of one kind of conversation and pulls what is missing. */
export abstract class ChatController {
  protected abstract readonly pullMethod: string

  constructor(
    protected readonly client: ImEmitter,
    private readonly baseController: BaseController,
  ) {}

  /** The conversation that a pushed message belongs to. */
  protected abstract conversationOf(message: ChatMessage): string
  /** How a pull names its conversation, and the messages that arrived by it. */
  protected abstract nameConversation(key: string | number, messageIds: string[]): object
  protected abstract keyOf(reply: PullReply): string | number | undefined

  receive(message: ChatMessage, context: CallContext) {
    const key = this.conversationOf(message)
    // Has to precede the acknowledgement, because ask sends the number it finds in the map and not
    // that of the message.
    SeqMapManager.saveToSeqMap(key, message.seq_id)
    if (!unacknowledgedTypes.includes(message.msg_type)) this.ask(key, 0, context.traceid, [message.msg_id])
    this.client.emit(ImEvent.MESSAGE_RECV, [message, context])
  }

  pull(
    key: string | number,
    size: number,
    traceid?: string,
    messageIds: string[] = [],
    progress = new PullProgress(),
  ): void {
    // Taken before the request, so that isStuck can compare it with the number after the page has
    // been stored.
    const before = SeqMapManager.get(key)
    this.ask(key, size, traceid, messageIds, {
      onSuccess: (reply: PullReply, context) => {
        // The conversation named in the reply goes first; the requested key stands in when the
        // reply names none.
        const messages = this.store(reply.data ?? [], this.keyOf(reply) ?? key)
        // Built from the whole page and not from the stored messages, as store may leave some out
        // that have arrived all the same.
        const ids = (reply.data ?? []).map(({ msg_id }) => msg_id)
        if (!(reply.unread > 0)) this.ask(key, 0, context.traceid, ids)
        else if (!progress.isStuck(messages, before, SeqMapManager.get(key))) {
          // The next page asks for all that remains: a reply with unread 35 leads to a pull of
          // size 35, which also carries the ids of the page just received.
          this.pull(key, reply.unread, context.traceid, ids, progress)
        }
        // Runs for each page, including the last one and one that ends the pull as stuck.
        this.deliver(messages, context)
      },
    })
  }

  /** Gives the messages that are news. */
  protected store(messages: ChatMessage[], key: string | number) {
    // Only the last number is stored, so this relies on a page being in ascending order of seq_id.
    const last = messages.at(-1)
    if (last) SeqMapManager.saveToSeqMap(key, last.seq_id)
    return messages
  }

  protected deliver(messages: ChatMessage[], context: CallContext) {
    for (const message of messages) this.client.emit(ImEvent.MESSAGE_RECV, [message, context])
  }

  private ask(
    key: string | number,
    size: number,
    traceid: string | undefined,
    messageIds: string[],
    handlers: OperationArgument = {},
  ) {
    const data = { traceid, ...this.nameConversation(key, messageIds), seq_id: SeqMapManager.get(key), size }
    this.baseController.ask({ method: this.pullMethod, data: { ...handlers, data } })
  }
}

export class SingleMessageController extends ChatController {
  protected readonly pullMethod = 'pullSingleMessage'
  protected conversationOf = ({ from_id }: ChatMessage) => from_id
  protected nameConversation = (uid: string | number, msg_id: string[]) => ({ uid, msg_id })
  protected keyOf = ({ uid }: PullReply) => uid
}

export class GroupMessageController extends ChatController {
  protected readonly pullMethod = 'pullGroupMessage'
  protected conversationOf = ({ target_id }: ChatMessage) => target_id
  /**
   * The key may be the text of a target_id, so "42" becomes 42. The message ids are not sent for
   * groups or rooms.
   */
  protected nameConversation = (gid: string | number) => ({ gid: Number(gid) })
  protected keyOf = ({ gid }: PullReply) => gid
}

export class ChatroomController extends ChatController {
  protected readonly pullMethod = 'pullRoomMessage'
  protected conversationOf = ({ target_id }: ChatMessage) => target_id
  protected nameConversation = (roomid: string | number) => ({ roomid: Number(roomid) })
  protected keyOf = ({ roomid }: PullReply) => roomid

  protected override store(messages: ChatMessage[], key: string | number) {
    // Stores message by message, as the result of saveToSeqMap decides for each whether it is
    // passed on.
    return messages.filter(({ seq_id }) => SeqMapManager.saveToSeqMap(key, seq_id))
  }

  protected override deliver(messages: ChatMessage[], context: CallContext) {
    // Two or more messages make one list event. A single one goes out as usual, and an empty page
    // emits nothing.
    if (messages.length > 1) this.client.emit(ImEvent.MESSAGE_LIST_RECV, [messages, context])
    else super.deliver(messages, context)
  }
}
