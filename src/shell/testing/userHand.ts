import { setTimeout as pause } from 'node:timers/promises'
import { XServer } from '../native/x11/XServer.ts'

const viewable = 2
const keys: Record<string, string> = { ctrl: 'Control_L', shift: 'Shift_L', alt: 'Alt_L' }

/** Mouse and keyboard of the user in front of the X server. */
export class UserHand {
  private constructor(
    private readonly server: XServer,
    private readonly input: any,
  ) {}

  static async connect() {
    const server = await XServer.connect()
    return new UserHand(server, await server.extension('xtest'))
  }

  /** "ctrl+shift+k": the last one is pressed while the others are held. */
  async press(combination: string) {
    const names = combination.split('+').map((name) => keys[name] ?? name)
    const codes = await Promise.all(names.map((name) => this.server.keyCode(name)))
    for (const code of codes) this.send(this.input.KeyPress, code!)
    for (const code of codes.reverse()) this.send(this.input.KeyRelease, code!)
    await this.server.client.sync()
  }

  async hover(x: number, y: number) {
    this.send(this.input.MotionNotify, 0, x, y)
    await this.server.client.sync()
  }

  async click(x: number, y: number, button = 1) {
    this.send(this.input.MotionNotify, 0, x, y)
    // The window under the mouse gets to know that it is there.
    await pause(50)
    this.send(this.input.ButtonPress, button)
    this.send(this.input.ButtonRelease, button)
    await this.server.client.sync()
  }

  async drag(from: [x: number, y: number], ...way: [x: number, y: number][]) {
    for (const [type, detail, x, y] of [
      [this.input.MotionNotify, 0, ...from],
      [this.input.ButtonPress, 1, 0, 0],
      ...way.map((point) => [this.input.MotionNotify, 0, ...point]),
      [this.input.ButtonRelease, 1, 0, 0],
    ]) {
      this.send(type, detail, x, y)
      await this.server.client.sync()
      await pause(50)
    }
  }

  dragWindow(window: number, x: number, y: number) {
    this.server.client.ConfigureWindow(window, { x, y })
  }

  async sees(window: number): Promise<boolean> {
    const { mapState } = await this.server.ask('GetWindowAttributes', window)
    return mapState === viewable
  }

  /** Every window that the window manager shows. */
  seenWindows() {
    return this.server.numbers(this.server.root, '_NET_CLIENT_LIST')
  }

  end() {
    this.server.end()
  }

  private send(type: number, detail: number, x = 0, y = 0) {
    this.input.FakeInput(type, detail, 0, this.server.root, x, y)
  }
}
