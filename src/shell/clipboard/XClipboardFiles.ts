import { fileURLToPath, pathToFileURL } from 'node:url'
import type { XEvent } from 'x11'
import type { XServer } from '../native/x11/XServer.ts'

// Fixed numbers of the X protocol.
const atomType = 4
const anyType = 0
const replace = 0
const append = 2
const newValue = 0

const pieceBytes = 200_000
const answerWithinMs = 1000
const names = ['CLIPBOARD', 'TARGETS', 'INCR', 'UTF8_STRING', 'text/uri-list', 'x-special/gnome-copied-files'] as const

/** File lists on the clipboard, in the forms that file managers understand. */
export class XClipboardFiles {
  private paths: string[] = []
  private readonly window: number

  private constructor(
    private readonly server: XServer,
    private readonly atoms: Record<(typeof names)[number], number>,
  ) {
    const { client, root } = server
    this.window = client.AllocID()
    client.CreateWindow(this.window, root, 0, 0, 1, 1, 0, 0, 0, 0, {})
    server.watch(this.window, ['property'], () => {})
    client.on('event', (event) => {
      if (event.name === 'SelectionRequest' && event.owner === this.window) this.answer(event)
    })
  }

  static async create(server: XServer) {
    const numbers = await Promise.all(names.map((name) => server.atom(name)))
    const atoms = Object.fromEntries(names.map((name, index) => [name, numbers[index]]))
    return new XClipboardFiles(server, atoms as Record<(typeof names)[number], number>)
  }

  /** They stay there until something else is copied or this process ends. */
  async write(paths: string[]) {
    this.paths = paths
    this.server.client.SetSelectionOwner(this.window, this.atoms.CLIPBOARD, 0)
    await this.server.client.sync()
  }

  /** Chromium can wait forever for the text of another program, so it is asked for here. */
  readText() {
    return this.ask(this.atoms.UTF8_STRING)
  }

  async read(): Promise<string[]> {
    const text = await this.ask(this.atoms['text/uri-list'])
    return text
      .split(/\r?\n/)
      .filter((line) => line.startsWith('file://'))
      .map(pathOf)
  }

  private answer({ requestor, selection, target, property, time }: XEvent) {
    const { client } = this.server
    const data = this.inForm(target)
    if (data) {
      const [type, bits] = target === this.atoms.TARGETS ? [atomType, 32] : [target, 8]
      for (let at = 0; at === 0 || at < data.length; at += pieceBytes)
        client.ChangeProperty(
          at ? append : replace,
          requestor,
          property,
          type,
          bits,
          data.subarray(at, at + pieceBytes),
        )
    }
    const notice = { name: 'SelectionNotify', requestor, selection, target, property: data ? property : 0, time }
    client.SendEvent(requestor, 0, 0, notice)
  }

  private inForm(target: number): Buffer | undefined {
    const addresses = this.paths.map((path) => pathToFileURL(path).href)
    const { atoms } = this
    if (target === atoms.TARGETS) {
      const forms = [atoms.TARGETS, atoms['text/uri-list'], atoms['x-special/gnome-copied-files'], atoms.UTF8_STRING]
      return Buffer.from(Uint32Array.from(forms).buffer)
    }
    if (target === atoms['text/uri-list']) return Buffer.from(addresses.map((address) => `${address}\r\n`).join(''))
    if (target === atoms['x-special/gnome-copied-files']) return Buffer.from(['copy', ...addresses].join('\n'))
    if (target === atoms.UTF8_STRING) return Buffer.from(this.paths.join('\n'))
    return undefined
  }

  /** The clipboard in the given form; empty when its owner doesn't have it so. */
  private async ask(form: number): Promise<string> {
    const { client } = this.server
    const answered = this.next((event) => event.name === 'SelectionNotify' && event.requestor === this.window)
    client.ConvertSelection(this.window, this.atoms.CLIPBOARD, form, form, 0)
    const answer = await answered
    if (!answer?.property) return ''

    // Long lists come in pieces, each after the last one was taken; an empty one ends them.
    const isPiece = (event: XEvent) =>
      event.name === 'PropertyNotify' && event.wid === this.window && event.atom === form && event.state === newValue
    let coming = this.next(isPiece)
    const first = await this.takeProperty(form)
    if (first.type !== this.atoms.INCR) return first.data.toString()
    const pieces: Buffer[] = []
    while (await coming) {
      coming = this.next(isPiece)
      const { data } = await this.takeProperty(form)
      if (data.length === 0) return Buffer.concat(pieces).toString()
      pieces.push(data)
    }
    return ''
  }

  /** Reading deletes the property, which asks for the next piece. */
  private takeProperty(name: number) {
    return this.server.ask<{ type: number; data: Buffer }>('GetProperty', 1, this.window, name, anyType, 0, 1 << 24)
  }

  /** The next event of this kind; none when the owner of the clipboard doesn't answer. */
  private next(isIt: (event: XEvent) => boolean): Promise<XEvent | undefined> {
    const { client } = this.server
    return new Promise((resolve) => {
      const settle = (event?: XEvent) => {
        if (event && !isIt(event)) return
        clearTimeout(timer)
        client.off('event', settle)
        resolve(event)
      }
      const timer = setTimeout(settle, answerWithinMs).unref()
      client.on('event', settle)
    })
  }
}

/** A name in another encoding can't be read. Its file is then missing from the paths, but the others are there. */
function pathOf(address: string): string {
  try {
    return fileURLToPath(address)
  } catch {
    return address.replace(/^file:\/\//, '')
  }
}
