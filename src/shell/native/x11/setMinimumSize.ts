import type { Size } from '../../types.ts'
import type { XServer } from './XServer.ts'

// Fixed numbers of the X protocol and of its conventions.
const normalHints = 40
const sizeHintsType = 41
const hasMinimumSize = 16

/** In pixels of the screen. What the window says of its size besides stays. */
export async function setMinimumSize(server: XServer, window: number, { width, height }: Size) {
  const { data } = await server.ask<{ data: Buffer }>('GetProperty', 0, window, normalHints, 0, 0, 18)
  const hints = Array.from({ length: 18 }, (_, index) => (data.length > index * 4 ? data.readUInt32LE(index * 4) : 0))
  hints[0] |= hasMinimumSize
  hints[5] = width
  hints[6] = height
  server.client.ChangeProperty(0, window, normalHints, sizeHintsType, 32, hints)
}
