import type { AvatarType, DiscussionGroupType, DiscussionMessageType, DiscussionRole } from '@pages/classroom'

export interface DiscussionReceiver {
  /** The `groupUid` of the group that the message belongs to. */
  uid: string
  /** Empty in the teacher's messages. */
  name: string
}

export interface DiscussionSender {
  /** A student has the `teachingDeviceUid` of the device. */
  uid: string
  name: string
  avatar: string
  role: DiscussionRole
  deviceName: string
  ip: string
  /** Students only. */
  seat?: string
}

/** A message as it travels and as it is kept. */
export interface DiscussionMessage {
  uid: string
  type: DiscussionMessageType
  content: string
  receiver: DiscussionReceiver
  sender: DiscussionSender
  /** Milliseconds since the epoch. */
  sendTime: number
  /** The board shows the time above the message. */
  showTime?: boolean
}

export interface DiscussionAvatar {
  type: AvatarType
  background: string
  /** Text avatars only. */
  textColor?: string
}

export interface DiscussionGroup {
  /** A seating group has the uid of its item on the seating chart. */
  groupUid: string
  type: DiscussionGroupType
  name: string
  avatar: DiscussionAvatar
  unReadCount: number
  latestMessage?: DiscussionMessage | null
}
