import type { CommandOptions, RoomCommand, SingleCommand } from '@shared/message-packets'
import type { EventBus } from '@shared/registry'
import type { CallContext } from '../request/types'

/** What the message centre's clients tell their users, by name. */
export const ImEvent = {
  /** One chat message, or the list of a synchronisation. */
  MESSAGE_RECV: '1',
  /** One notice, or the list of those that must arrive. */
  NOTICE_RECV: '2',
  SINGLE_CMD_RECV: '3',
  /** One command, or the list of a pull. */
  ROOM_CMD_RECV: '4',
  /** Several new messages of a room. */
  MESSAGE_LIST_RECV: '5',
} as const

export const ImMessageType = { TEXT: 1, IMAGE: 2, FILE: 3, CUSTOM: 4 } as const
export const TargetType = { single: 1, group: 2, room: 3 } as const

export interface ChatMessage {
  from_id: string
  target_id: string
  seq_id: number
  msg_id: string
  msg_type: number
  msg_body: any
}

export interface Notice {
  notify_id: number
  notify_data: Record<string, any>
}

/** A command as users get it: its message is text. */
export type TextCommand<Command extends { msg: Uint8Array }> = Omit<Command, 'msg'> & { msg: string }
export type TextSingleCommand = TextCommand<SingleCommand>
export type TextRoomCommand = TextCommand<RoomCommand>

export interface ImEvents {
  [ImEvent.MESSAGE_RECV]: [ChatMessage | ChatMessage[], CallContext]
  [ImEvent.NOTICE_RECV]: [Notice | Notice[], CallContext]
  [ImEvent.SINGLE_CMD_RECV]: [TextSingleCommand, CallContext]
  [ImEvent.ROOM_CMD_RECV]: [TextRoomCommand | TextRoomCommand[], CallContext]
  [ImEvent.MESSAGE_LIST_RECV]: [ChatMessage[], CallContext]
}

/** Whom the controllers tell. */
export type ImEmitter = Pick<EventBus<ImEvents>, 'emit'>

/** What the message centre pushes: JSON data, or a command. */
export interface PushPayload extends CommandOptions {
  method: string
  time?: number
  data: any
}
