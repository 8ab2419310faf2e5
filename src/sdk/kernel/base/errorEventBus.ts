import { Emitter, type Listener } from './Emitter'

const channels = new Map<string, Emitter<unknown>>()

function notify(key: string, value: unknown) {
  channels.get(key)?.fire(value)
}

/** Failures that the host may want to hear of, by channel. The one in use is "ErrorCapture". */
export const errorEventBus = {
  register(key: string, callback: Listener<any>) {
    let channel = channels.get(key)
    if (!channel) channels.set(key, (channel = new Emitter()))
    channel.event(callback)
  },
  notify,
  report: notify,
}
