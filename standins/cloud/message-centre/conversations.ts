export interface ChatMessage {
  from_id: string
  target_id: string
  seq_id: number
  msg_id: string
  msg_type: number
  msg_body: unknown
  time: number
}

/** As the client numbers them: a single chat, a group, a room. */
export const targetTypes = { singleChat: 1, groupChat: 2, roomChat: 3 } as const

/** Stored messages of every conversation and how far each user has read them. */
export class Conversations {
  private readonly messages = new Map<string, ChatMessage[]>()
  private readonly readUpTo = new Map<string, number>()

  private key(uid: string, type: number, target: string) {
    // A single chat is one conversation, whoever of the two looks at it.
    return type === targetTypes.singleChat ? `${type}:${[uid, target].sort().join(':')}` : `${type}:${target}`
  }

  add(uid: string, type: number, { target_id, msg_type, msg_body }: ChatMessage) {
    const key = this.key(uid, type, target_id)
    const list = this.messages.get(key) ?? []
    const seq_id = list.length + 1
    const message = {
      from_id: uid,
      target_id,
      seq_id,
      msg_id: `${key}#${seq_id}`,
      msg_type,
      msg_body,
      time: Date.now(),
    }
    this.messages.set(key, [...list, message])
    return message
  }

  /** A page after the given number. Asking for none at all says that everything up to there has been read. */
  page(uid: string, type: number, target: string, after: number, size: number) {
    const key = this.key(uid, type, target)
    if (size === 0) this.readUpTo.set(`${uid} ${key}`, after)
    const newer = (this.messages.get(key) ?? []).filter(({ seq_id }) => seq_id > after)
    return { messages: newer.slice(0, size), unread: Math.max(0, newer.length - size) }
  }

  of(uid: string) {
    return [...this.messages].flatMap(([key, list]) => {
      const [type, ...parties] = key.split(':')
      if (Number(type) === targetTypes.singleChat && !parties.includes(uid)) return []
      const target_id =
        Number(type) === targetTypes.singleChat ? (parties.find((party) => party !== uid) ?? uid) : parties[0]
      const ack_seq = this.readUpTo.get(`${uid} ${key}`) ?? 0
      return [{ target_type: Number(type), target_id, ack_seq, last_seq: list.length }]
    })
  }
}
