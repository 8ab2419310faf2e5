import type { XServer } from '../native/x11/XServer.ts'
import type { Off, Point, Size } from '../types.ts'
import { XPicture } from './XPicture.ts'

const heightPx = 28
const gapPx = 8

/** A text beside the mouse. It is no window of the browser, because those take the focus. */
export async function showTooltip(server: XServer, text: string, at: Point): Promise<Off> {
  const { default: sharp } = await import('sharp')
  const words = { text: `<span foreground="white">${escape(text)}</span>`, font: 'sans 10', rgba: true }
  const label = await sharp({ text: words }).png().toBuffer({ resolveWithObject: true })
  const size = { width: label.info.width + 2 * gapPx, height: heightPx }
  const picture = await XPicture.from(
    sharp({ create: { ...size, channels: 3, background: '#191E22' } }).composite([{ input: label.data }]),
  )

  const { client, root } = server
  const { width: screenWidth } = await server.ask<Size>('GetGeometry', root)
  const window = client.AllocID()
  const x = Math.min(at.x, screenWidth - size.width)
  // Above the mouse, unless the panel lies at the top.
  const y = at.y > 2 * heightPx ? at.y - heightPx - gapPx : at.y + 2 * gapPx
  client.CreateWindow(window, root, x, y, size.width, size.height, 0, 0, 0, 0, { overrideRedirect: true })
  const off = server.watch(window, ['exposure'], () => picture.drawOn(window, server))
  client.MapWindow(window)
  return () => {
    off()
    client.DestroyWindow(window)
    server.forget(window)
  }
}

const escape = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`)
