/*
 * Encodes a picture as PNG in memory: the callback gives the colour of each pixel, the rows are
 * deflated, and header, data and end mark are each wrapped as a chunk.
 */
import { crc32, deflateSync } from 'node:zlib'

export type Rgb = readonly [red: number, green: number, blue: number]

/** Draws a picture pixel by pixel. */
export function makePng(width: number, height: number, colorAt: (x: number, y: number) => Rgb): Buffer {
  const size = Buffer.alloc(8)
  size.writeUInt32BE(width, 0)
  size.writeUInt32BE(height, 4)
  // Eight bits a channel, colour without alpha.
  const head = Buffer.concat([size, Buffer.from([8, 2, 0, 0, 0])])
  // Each row begins with its filter: none.
  const rows = Buffer.alloc(height * (1 + width * 3))
  for (let y = 0, at = 0; y < height; y++) {
    // Skips the filter byte, which is 0 from the allocation. With a width of 2 a row takes 7
    // bytes, so row 1 starts at 7.
    at++
    for (let x = 0; x < width; x++) for (const channel of colorAt(x, y)) rows[at++] = channel
  }
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const length = Buffer.alloc(4)
  // The length counts the data alone, but the checksum below covers the type too.
  length.writeUInt32BE(data.length)
  const check = Buffer.alloc(4)
  check.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, check])
}
