import { LoggerClient } from '../../channels'
import { windowMessageChannel } from '../../window-system'
import { GlobalMessageEvent, type GlobalMessageOptions } from './globalMessages'

const ask = (name: string, ...args: unknown[]) =>
  windowMessageChannel.invoke<string | undefined>(name, ...args).catch((error: unknown) => {
    LoggerClient.error('[globalMessage]', name, error)
    return undefined
  })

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
