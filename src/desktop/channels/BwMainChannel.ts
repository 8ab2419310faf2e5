import {
  buildCallbackMessage,
  buildListenerEventMessage,
  type ChannelEnvelope,
  type InvokeEnvelope,
  type ListenEnvelope,
  type ListenOffEnvelope,
  MESSAGE_TYPE_INVOKE,
  MESSAGE_TYPE_LISTEN,
  MESSAGE_TYPE_LISTEN_OFF,
} from '@shared/channel-envelope'
import type { Controller } from './Controller'
import type { IpcBwMain } from './IpcBwMain'

interface Subscription {
  /** The `uuid` of its "listenOn". */
  uuid: string
  destroyFn?: () => void
}

/** One channel name in one window. */
export class BwMainChannel {
  private controller?: Controller
  private readonly eventListenerMap = new Map<string, Subscription[]>()

  constructor(
    readonly name: string,
    private readonly ipc: IpcBwMain,
  ) {
    ipc.registerChannel(this)
  }

  registerController(controller: Controller) {
    this.controller = controller
  }

  connect() {
    this.ipc.connect()
  }

  handelMessage(envelope: ChannelEnvelope) {
    if (!this.controller) return refuseWithoutController(this.ipc, envelope)
    if (envelope.type === MESSAGE_TYPE_INVOKE) void this.invoke(envelope, this.controller)
    if (envelope.type === MESSAGE_TYPE_LISTEN) this.listen(envelope, this.controller)
    if (envelope.type === MESSAGE_TYPE_LISTEN_OFF) this.unlisten(envelope)
  }

  clearAllListen() {
    const subscriptions = [...this.eventListenerMap.values()].flat()
    this.eventListenerMap.clear()
    for (const { destroyFn } of subscriptions) {
      try {
        destroyFn?.()
      } catch {
        // The page is gone; the others still have to end.
      }
    }
  }

  private async invoke({ uuid, command, args }: InvokeEnvelope, controller: Controller) {
    const answer = (result: unknown, isSuccess: boolean) =>
      this.ipc.send(buildCallbackMessage(this.name, uuid, result, isSuccess))

    const operation = controller.find(command)
    if (!operation) return answer({ message: logPrefix(this.ipc, this.name, `:没有找到 ${command} 方法`) }, false)
    try {
      answer(await operation(...args), true)
    } catch (failure) {
      answer(failureValue(failure), false)
    }
  }

  private listen({ uuid, command, args }: ListenEnvelope, controller: Controller) {
    const sink = (...event: unknown[]) => this.ipc.send(buildListenerEventMessage(this.name, uuid, event))
    let destroyFn: unknown
    try {
      destroyFn = controller.find(command)?.(...args, sink)
    } catch {
      return // Subscriptions have no answer that could carry the failure.
    }
    const subscriptions = this.eventListenerMap.get(command) ?? []
    subscriptions.push({ uuid, destroyFn: typeof destroyFn === 'function' ? (destroyFn as () => void) : undefined })
    this.eventListenerMap.set(command, subscriptions)
  }

  private unlisten({ command, cbId }: ListenOffEnvelope) {
    const subscriptions = this.eventListenerMap.get(command) ?? []
    const index = subscriptions.findIndex(({ uuid }) => uuid === cbId)
    if (index < 0) return
    try {
      subscriptions[index].destroyFn?.()
      subscriptions.splice(index, 1)
    } catch {
      // Stays in the list, so that it is ended again when the page goes.
    }
  }
}

/** Answers an invoke on a channel that nothing serves; everything else sent there is dropped. */
export function refuseWithoutController(ipc: IpcBwMain, { type, channel, uuid }: ChannelEnvelope) {
  if (type !== MESSAGE_TYPE_INVOKE) return
  const message = logPrefix(ipc, channel, '没有注册controller, 请用registerController注册')
  ipc.send(buildCallbackMessage(channel, uuid, { message }, false))
}

function logPrefix(ipc: IpcBwMain, channel: string, text: string) {
  return `[BwMainChannel]::[browserWindowId=${ipc.id}][channel=${channel}](${text})`
}

function failureValue(failure: unknown): string | { message?: string } {
  if (typeof failure === 'string') return failure
  const message = (failure as Error | undefined | null)?.message
  return message === undefined ? {} : { message }
}
