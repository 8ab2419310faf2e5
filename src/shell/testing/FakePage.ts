import type { Off, PortLike } from '../types.ts'
import type { FakeShell } from './FakeShell.ts'
import type { FakeWindow } from './FakeWindow.ts'
import { memoryPorts } from './memoryPort.ts'

/** The page of a `FakeWindow`: what page code does through `PageBridge`, a test does here. */
export class FakePage {
  /** Every message of `ShellWindow.send`, in order. */
  readonly received: { name: string; args: unknown[] }[] = []
  /** The page's ends of the ports of `ShellWindow.connectPort`, the newest last. */
  readonly ports: { name: string; port: PortLike }[] = []
  private readonly listeners = new Set<{ name: string; run: (...args: any[]) => void }>()

  constructor(
    private readonly shell: FakeShell,
    private readonly window: FakeWindow,
  ) {}

  send(name: string, ...args: unknown[]) {
    this.shell.ipc.receive(this.window, name, structuredClone(args))
  }

  async invoke(name: string, ...args: unknown[]): Promise<any> {
    return structuredClone(await this.shell.ipc.answer(this.window, name, structuredClone(args)))
  }

  sync(name: string, ...args: unknown[]): any {
    return structuredClone(this.shell.ipc.answerSync(this.window, name, structuredClone(args)))
  }

  on(name: string, listener: (...args: any[]) => void): Off {
    const entry = { name, run: listener }
    this.listeners.add(entry)
    return () => this.listeners.delete(entry)
  }

  port(name: string): PortLike {
    const [desktop, page] = memoryPorts(name)
    this.shell.receivePort(name, desktop, this.window)
    return page
  }

  /** What the window itself hands over. */
  receive(name: string, args: unknown[]) {
    const copy = structuredClone(args)
    this.received.push({ name, args: copy })
    for (const entry of this.listeners) if (entry.name === name) entry.run(...copy)
  }
}
