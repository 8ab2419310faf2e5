import type { ScreenFrame } from './exposed'

/** Name of the ports on which frames travel. The page first says which source it wants. */
export const framePort = 'screen-frames'

const headerBytes = 28

/**
 * A frame as the classroom service writes it: seven little-endian 32-bit numbers (frame number, width, height, bytes
 * per row of Y, U and V, bytes of the picture), then the picture. Nothing when there is no picture, or not all of it.
 */
export function readFrame(bytes: ArrayBuffer): ScreenFrame | undefined {
  if (bytes.byteLength < headerBytes) return undefined
  const [, width, height, yLineSize, uLineSize, vLineSize, dataSize] = new Uint32Array(bytes, 0, headerBytes / 4)
  if (!width || !height || dataSize > bytes.byteLength - headerBytes) return undefined
  const data = new Uint8Array(bytes, headerBytes, dataSize)
  return { width, height, dataSize, yLineSize, uLineSize, vLineSize, data }
}
