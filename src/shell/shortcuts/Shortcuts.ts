import type { XEvent } from 'x11'
import type { XServer } from '../native/x11/XServer.ts'
import type { ShellShortcuts } from '../types.ts'

const modifiers: Record<string, number> = { Shift: 1, Ctrl: 4, Alt: 8, Super: 64 }
// Caps Lock and Num Lock count as modifiers, and a shortcut holds whether they are on or not.
const locks = [0, 2, 16, 18]
const ownModifiers = Object.values(modifiers).reduce((sum, bit) => sum | bit)
const asynchronous = 1

/** Keys that reach the app while another program has the focus. They need an X server. */
export class Shortcuts implements ShellShortcuts {
  private readonly taken = new Map<string, { code: number; mask: number; action: () => void }>()

  constructor(private readonly server: () => XServer | undefined) {}

  async register(keys: string, action: () => void): Promise<boolean> {
    const server = this.server()
    if (!server) return false
    const { mask, name } = parseKeys(keys)
    const code = await server.keyCode(name)
    if (!code) return false

    this.unregister(keys)
    if (this.taken.size === 0) server.client.on('event', this.hear)
    this.taken.set(keys, { code, mask, action })
    try {
      for (const lock of locks)
        await server.ask('GrabKey', server.root, 0, mask | lock, code, asynchronous, asynchronous)
    } catch {
      // Another program was first.
      this.unregister(keys)
      return false
    }
    return true
  }

  unregister(keys: string) {
    const entry = this.taken.get(keys)
    const server = this.server()
    if (!entry || !server) return
    this.taken.delete(keys)
    for (const lock of locks) server.client.UngrabKey(server.root, entry.code, entry.mask | lock)
    if (this.taken.size === 0) server.client.off('event', this.hear)
  }

  private readonly hear = ({ name, keycode, buttons }: XEvent) => {
    if (name !== 'KeyPress') return
    for (const { code, mask, action } of this.taken.values())
      if (code === keycode && mask === (buttons & ownModifiers)) action()
  }
}

/** "Ctrl+Shift+K", "ScrollLock" */
function parseKeys(keys: string) {
  const parts = keys.split('+')
  const key = parts.pop()!
  const mask = parts.reduce((sum, part) => {
    if (!(part in modifiers)) throw new Error(`“${part}” in the shortcut “${keys}” is no modifier key.`)
    return sum | modifiers[part]
  }, 0)
  return { mask, name: key.length === 1 ? key.toLowerCase() : key.replace(/(?<=[a-z])(?=[A-Z])/g, '_') }
}
