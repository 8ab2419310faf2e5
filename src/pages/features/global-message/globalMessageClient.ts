/*
 * Sends messages and clear requests to the message window from any other window, without making
 * the caller wait. Requests repeat while nobody handles them yet, and a press of the button comes
 * back as an event that is matched by uid.
 */
import { LoggerClient } from '@pages/channels'
import { windowMessageChannel } from '@pages/window-system'
import { GlobalMessageEvent, type GlobalMessageOptions } from './globalMessages'

/** While the app starts, the message window opens behind the first one. */
const opensWithinMs = 5000
const askAgainMs = 100

async function ask(name: string, ...args: unknown[]): Promise<string | undefined> {
  // Counts only the pauses, not the time the calls take: tries run at 0, 100 and so on up to 5000,
  // which makes 51 at most.
  for (let waitedMs = 0; ; waitedMs += askAgainMs) {
    try {
      return await windowMessageChannel.invoke<string | undefined>(name, ...args)
    } catch (error) {
      const isOpening = String(error).endsWith('no handler to handle') && waitedMs < opensWithinMs
      // Logs and resolves to undefined, so callers can drop the promise without an unhandled
      // rejection.
      if (!isOpening) return void LoggerClient.error('[globalMessage]', name, error)
    }
    await new Promise((resolve) => setTimeout(resolve, askAgainMs))
  }
}

/** Tells the teacher something whatever window is in front. */
export const globalMessageClient = {
  message(msg: string, { onMore, ...options }: GlobalMessageOptions = {}) {
    let uid: string | undefined
    void ask(GlobalMessageEvent.message, msg, options).then((given) => (uid = given))
    if (!options.showMore || !onMore) return
    const stopListening = windowMessageChannel.on(GlobalMessageEvent.showMore, (_sender, pressed?: string) => {
      if (pressed !== undefined && pressed !== uid) return
      stopListening()
      onMore()
    })
  },
  clear() {
    void ask(GlobalMessageEvent.clear)
  },
}
