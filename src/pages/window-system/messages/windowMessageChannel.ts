import { ChildWindowManager } from '../ChildWindowManager'
import { ownWindowKey } from '../windowKey'
import type { MessageListener } from './CrossWindowMessageRegistry'

const registry = () => ChildWindowManager.getInstance().getMainMessageChannel()

function fromThisWindow(listener: MessageListener): MessageListener {
  listener.childWindowKey = ownWindowKey()
  return listener
}

/** Named messages between all windows. Arguments are copied, functions pass as they are. */
export const windowMessageChannel = {
  on: (name: string, listener: MessageListener) => registry().on(name, fromThisWindow(listener)),
  once: (name: string, listener: MessageListener) => registry().once(name, fromThisWindow(listener)),
  off: (name: string, listener: MessageListener) => registry().off(name, listener),
  send: (name: string, ...args: unknown[]) => registry().send(name, ownWindowKey(), ...args),
  /** Answers `invoke`. The first handler of a name stays. */
  handle: (name: string, handler: MessageListener) => registry().handle(name, fromThisWindow(handler)),
  handleOnce: (name: string, handler: MessageListener) => registry().handleOnce(name, fromThisWindow(handler)),
  invoke: <T = any>(name: string, ...args: unknown[]): Promise<T> => registry().invoke(name, ownWindowKey(), ...args),
  invokeSync: <T = any>(name: string, ...args: unknown[]): T => registry().invokeSync(name, ownWindowKey(), ...args),
}
