import type { IncomingMessage } from 'node:http'

/**
 * The bytes that a player wants of a file, both ends included; all of them when it names none. `-500` asks for the last
 * 500, `500-` for all from there on.
 */
export function byteRange({ headers }: IncomingMessage, size: number) {
  const asked = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? '')
  if (!asked) return { from: 0, to: size - 1, isPart: false, isMissing: false }
  const [, first, last] = asked
  const from = first === '' ? Math.max(0, size - Number(last)) : Number(first)
  const to = first === '' || last === '' ? size - 1 : Math.min(Number(last), size - 1)
  return { from, to, isPart: true, isMissing: from > to || from >= size }
}
