import type { ShellPort } from '../types.ts'

/** Two linked ports in memory. Messages are copied as a real port copies them and arrive after the current turn. */
export function memoryPorts(name = ''): [MemoryPort, MemoryPort] {
  const near = new MemoryPort(name)
  const far = new MemoryPort(name)
  near.other = far
  far.other = near
  return [near, far]
}

export class MemoryPort implements ShellPort {
  readonly buffered = 0
  other!: MemoryPort
  private readonly messageListeners: ((value: unknown) => void)[] = []
  private readonly closeListeners: (() => void)[] = []
  private waiting: unknown[] = []
  private isClosed = false

  constructor(readonly name: string) {}

  postMessage(value: unknown) {
    const copy = structuredClone(value)
    if (!this.isClosed) queueMicrotask(() => this.other.receive(copy))
  }

  on(event: 'message' | 'close', listener: (value: any) => void) {
    if (event === 'close') return void this.closeListeners.push(listener as () => void)
    this.messageListeners.push(listener)
    const waiting = this.waiting
    this.waiting = []
    for (const value of waiting) this.receive(value)
  }

  close() {
    if (this.isClosed) return
    this.isClosed = true
    for (const listener of this.closeListeners) listener()
    queueMicrotask(() => this.other.close())
  }

  private receive(value: unknown) {
    if (this.isClosed) return
    if (this.messageListeners.length === 0) return void this.waiting.push(value)
    for (const listener of this.messageListeners) listener(value)
  }
}
