import type { XEvent } from 'x11'
import type { XServer } from '../native/x11/XServer.ts'
import type { Off, Point } from '../types.ts'

// Fixed numbers of the X protocol and of the tray's conventions.
const requestDock = 0
const leftButton = 1
const rightButton = 3
const pixmapFormat = 2
const sizePx = 24
// Trays are grey or dark; the icon can't let them shine through.
const background = '#F2F3F5'

export interface TrayClicks {
  click(): void
  menu(at: Point): void
}

/** An icon in the system tray of desktops that embed windows there. It comes back when the panel starts anew. */
export class XTrayIcon {
  private window = 0
  private gc = 0
  private readonly offs: Off[] = []

  private constructor(
    private readonly server: XServer,
    private readonly pixels: Buffer,
    private readonly selection: number,
  ) {}

  static async create(server: XServer, icon: string, tooltip: string, clicks: TrayClicks): Promise<XTrayIcon> {
    const { default: sharp } = await import('sharp')
    const rgb = await sharp(icon).resize(sizePx, sizePx).flatten({ background }).removeAlpha().raw().toBuffer()
    const pixels = Buffer.alloc(sizePx * sizePx * 4)
    for (let at = 0; at < sizePx * sizePx; at++) pixels.writeUIntBE(rgb.readUIntLE(at * 3, 3), at * 4, 3)

    const tray = new XTrayIcon(server, pixels, await server.atom('_NET_SYSTEM_TRAY_S0'))
    await tray.createWindow(tooltip, clicks)
    await tray.dock()
    return tray
  }

  /** Whether the desktop has a tray right now. */
  async isDocked(): Promise<boolean> {
    return (await this.owner()) !== 0
  }

  remove() {
    for (const off of this.offs) off()
    this.server.client.DestroyWindow(this.window)
    this.server.forget(this.window)
  }

  private async createWindow(tooltip: string, { click, menu }: TrayClicks) {
    const { client, root } = this.server
    const utf8 = await this.server.atom('UTF8_STRING')
    this.window = client.AllocID()
    client.CreateWindow(this.window, root, 0, 0, sizePx, sizePx, 0, 0, 0, 0, { backgroundPixel: 0xf2f3f5 })
    this.gc = client.AllocID()
    client.CreateGC(this.gc, this.window, {})
    client.ChangeProperty(0, this.window, await this.server.atom('_NET_WM_NAME'), utf8, 8, Buffer.from(tooltip))
    const embedding = await this.server.atom('_XEMBED_INFO')
    client.ChangeProperty(0, this.window, embedding, embedding, 32, [0, 1])

    const manager = await this.server.atom('MANAGER')
    this.offs.push(
      this.server.watch(this.window, ['exposure', 'buttons'], (event: XEvent) => {
        if (event.name === 'Expose') this.draw()
        if (event.name !== 'ButtonPress') return
        if (event.keycode === leftButton) click()
        if (event.keycode === rightButton) menu({ x: event.rootx, y: event.rooty })
      }),
      // A panel that starts tells everybody.
      this.server.watch(root, ['structure', 'property'], (event: XEvent) => {
        if (event.name === 'ClientMessage' && event.message_type === manager) void this.dock()
      }),
    )
  }

  private async owner(): Promise<number> {
    return this.server.ask('GetSelectionOwner', this.selection)
  }

  private async dock() {
    const owner = await this.owner()
    if (!owner) return
    const opcode = await this.server.atom('_NET_SYSTEM_TRAY_OPCODE')
    this.server.client.SendClientMessage(owner, owner, opcode, 32, [0, requestDock, this.window, 0, 0], 0)
  }

  private draw() {
    this.server.client.PutImage(pixmapFormat, this.window, this.gc, sizePx, sizePx, 0, 0, 0, 24, this.pixels)
  }
}
