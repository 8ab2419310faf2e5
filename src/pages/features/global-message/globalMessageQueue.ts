/*
 * Keeps the messages of all windows in order and puts one at a time into globalMessageStore, which
 * the page draws. A new message joins the waiting list and is shown at once if the screen is free.
 * From then on runNext moves things along, called by the timer or by closing.
 */
import { defaults } from 'lodash-es'
import { uuid } from '@shared/registry'
import { bindStore, MemoryStorage } from '@pages/stores'
import { windowMessageChannel } from '@pages/window-system'
import { GlobalMessageEvent, type GlobalMessageOptions, type GlobalMessageTask } from './globalMessages'

const defaultOptions: GlobalMessageOptions = {
  type: 'success',
  closable: true,
  duration: 150_000,
  replace: false,
  showMore: false,
  position: { top: 40 },
}

interface GlobalMessageState {
  messageTask?: GlobalMessageTask
}

/** The message on screen. */
export const globalMessageStore = bindStore<GlobalMessageState>(new MemoryStorage(), () => ({}))

let waiting: GlobalMessageTask[] = []
let timer: ReturnType<typeof setTimeout> | undefined
let isRegistered = false

const shownTask = () => globalMessageStore.get().messageTask

/** Shows one message at a time. The others wait for their turn. */
export const globalMessageQueue = {
  /** Takes messages from all windows from now on. */
  registe() {
    if (isRegistered) return
    isRegistered = true
    windowMessageChannel.handle(GlobalMessageEvent.message, (_sender, msg: string, given?: GlobalMessageOptions) => {
      const uid = uuid()
      // Fills in only what is undefined, and only at the top level: a given position replaces the
      // default one whole.
      const options = defaults({}, given, defaultOptions)
      if (options.showMore) options.onMore = () => windowMessageChannel.send(GlobalMessageEvent.showMore, uid)
      // Has to come before the push, or the urgent message would be dropped along with the others.
      if (options.replace) globalMessageQueue.clear()
      waiting.push({ uid, msg, options })
      if (!shownTask()) globalMessageQueue.runNext()
      return uid
    })
    windowMessageChannel.handle(GlobalMessageEvent.clear, () => globalMessageQueue.clear())
  },
  runNext() {
    // With nothing waiting, shift gives undefined, which empties the screen; delayClear then sets
    // no timer.
    globalMessageStore.set({ messageTask: waiting.shift() })
    globalMessageQueue.delayClear()
  },
  /** The shown message goes by itself. */
  delayClear() {
    // A message closed by hand leaves its timer running. Closed after 149 of its 150 seconds, it
    // would otherwise take the next message away after one second.
    clearTimeout(timer)
    const task = shownTask()
    if (task) timer = setTimeout(globalMessageQueue.runNext, task.options.duration)
  },
  closeMessage() {
    if (shownTask()) globalMessageQueue.runNext()
  },
  clear() {
    waiting = []
    clearTimeout(timer)
    globalMessageStore.set({ messageTask: undefined })
  },
  destroy() {
    isRegistered = false
  },
}
