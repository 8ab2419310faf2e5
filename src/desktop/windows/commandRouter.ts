import { windowChannel } from '@shared/channels/window'
import { controllerOf, type Operation } from '../channels/Controller'
import type { NativeWindow } from './NativeWindow'

/** Finds the operation of a command that came from the page of `sender`. */
export type CommandRouter = (command: string, sender: NativeWindow) => Operation | undefined

/** "--show" means the sender's own window, "mix-window-login--show" the one with that key while it is open. */
export function routeCommands(getWrapperWindow: (key: string) => NativeWindow | undefined): CommandRouter {
  return (command, sender) => {
    const separator = command.lastIndexOf('--')
    if (separator < 0) return undefined
    const key = command.slice(0, separator)
    const target = key ? getWrapperWindow(key) : sender
    if (!target || (key && !target.live)) return undefined
    return controllerOf(windowChannel, target).find(command.slice(separator + 2))
  }
}
