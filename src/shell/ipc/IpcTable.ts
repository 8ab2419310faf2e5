import { Notifier } from '../Notifier.ts'
import type { Off, ShellIpc, ShellWindow } from '../types.ts'

type Handler = (from: ShellWindow, ...args: any[]) => unknown

/** Who answers which named message. The transports (port, synchronous call, tests) hand their messages in here. */
export class IpcTable implements ShellIpc {
  private readonly messages = new Notifier<Record<string, [ShellWindow, ...any[]]>>()
  private readonly handlers = new Map<string, Handler>()
  private readonly syncHandlers = new Map<string, Handler>()

  on(name: string, listener: (from: ShellWindow, ...args: any[]) => void): Off {
    return this.messages.on(name, listener)
  }

  handle(name: string, handler: Handler): Off {
    return register(this.handlers, name, handler)
  }

  onSync(name: string, handler: Handler): Off {
    return register(this.syncHandlers, name, handler)
  }

  receive(from: ShellWindow, name: string, args: unknown[]) {
    this.messages.emit(name, from, ...args)
  }

  async answer(from: ShellWindow, name: string, args: unknown[]): Promise<unknown> {
    return handlerOf(this.handlers, name)(from, ...args)
  }

  answerSync(from: ShellWindow, name: string, args: unknown[]): unknown {
    return handlerOf(this.syncHandlers, name)(from, ...args)
  }
}

function register(handlers: Map<string, Handler>, name: string, handler: Handler): Off {
  handlers.set(name, handler)
  return () => {
    if (handlers.get(name) === handler) handlers.delete(name)
  }
}

function handlerOf(handlers: Map<string, Handler>, name: string): Handler {
  const handler = handlers.get(name)
  if (!handler) throw new Error(`The desktop process has no handler for “${name}”.`)
  return handler
}
