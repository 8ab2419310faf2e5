import type { BridgeRequest } from '@shared/exposed'

type Controller = Record<string, (...args: any[]) => unknown>

/** The entry of the channels that the bridge serves itself. Failures come back as rejected promises. */
export function serveBridgeChannels(channels: Record<string, Controller | undefined>) {
  return (request: BridgeRequest): unknown => {
    if (typeof request !== 'object' || request === null || !('__IPC_' in request)) return undefined
    const { type, channel, command, args } = request
    if (!Object.hasOwn(channels, channel)) return undefined
    const controller = channels[channel]
    if (!controller) return Promise.reject(`名为 ${channel} 的channel没有注册controller`)
    if (type !== 'invoke') return undefined
    if (!Object.hasOwn(controller, command)) {
      return Promise.reject(`名为 ${channel} 的channel没有找到 ${command} 方法`)
    }
    return controller[command](...args)
  }
}
