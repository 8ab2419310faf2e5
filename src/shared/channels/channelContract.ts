import type { Unsubscribe } from '../exposed'

/**
 * How pages send a command: `invoke` waits for the answer, `call` doesn't want one, `done` answers its caller at once
 * without waiting for the desktop process, and `listen` delivers events to a handler until it is unsubscribed.
 */
export type SendingWay = 'invoke' | 'call' | 'done' | 'listen'

type WayOf<Operation> = Operation extends (...args: any[]) => Promise<any>
  ? 'invoke' | 'done'
  : Operation extends (...args: any[]) => Unsubscribe
    ? 'listen'
    : 'call'

/**
 * One named channel. `Commands` says what a page can do with it; the list of commands is also what the desktop process
 * answers to. The handler of a `listen` command is its last argument.
 */
export interface ChannelContract<Commands extends object> {
  name: string
  commands: { readonly [Name in keyof Commands]-?: WayOf<Commands[Name]> & SendingWay }
}

/** What the desktop process implements for a channel: the same operations, answered now or later. */
export type Served<Commands extends object> = {
  [Name in keyof Commands]: Commands[Name] extends (...args: infer Args) => Promise<infer Answer>
    ? (...args: Args) => Answer | Promise<Answer>
    : Commands[Name] extends (...args: infer Args) => Unsubscribe
      ? (...args: Args) => Unsubscribe
      : Commands[Name] extends (...args: infer Args) => unknown
        ? (...args: Args) => unknown
        : never
}
