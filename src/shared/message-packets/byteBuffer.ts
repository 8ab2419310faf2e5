/** A byte array that grows as it is written. */
export class GrowingBytes {
  private bytes = new Uint8Array(256)
  private view = new DataView(this.bytes.buffer)
  private length = 0

  /** Makes room for `count` bytes and gives their position. */
  private take(count: number) {
    const start = this.length
    this.length += count
    if (this.length > this.bytes.length) {
      const larger = new Uint8Array(Math.max(this.length, this.bytes.length * 2))
      larger.set(this.bytes.subarray(0, start))
      this.bytes = larger
      this.view = new DataView(larger.buffer)
    }
    return start
  }

  byte(value: number) {
    const at = this.take(1)
    this.bytes[at] = value
  }

  uint16(value: number) {
    const at = this.take(2)
    this.view.setUint16(at, value, true)
  }

  int32(value: number) {
    const at = this.take(4)
    this.view.setInt32(at, value, true)
  }

  append(bytes: Uint8Array) {
    const at = this.take(bytes.length)
    this.bytes.set(bytes, at)
  }

  /** One byte a character: the low 8 bits of its code. */
  characters(text: string) {
    const at = this.take(text.length)
    for (let index = 0; index < text.length; index++) this.bytes[at + index] = text.charCodeAt(index)
  }

  written() {
    return this.bytes.subarray(0, this.length)
  }
}

/** Walks over received bytes; whoever asks for more than there are gets an error. */
export class ByteCursor {
  private readonly view: DataView
  private position = 0

  constructor(private readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  }

  /** The next byte, which stays unread; `undefined` at the end. */
  peek(): number | undefined {
    return this.bytes[this.position]
  }

  private take(count: number) {
    const start = this.position
    this.position += count
    if (this.position > this.bytes.length) throw new RangeError('The message ends inside a field.')
    return start
  }

  byte() {
    return this.bytes[this.take(1)]
  }

  uint16() {
    return this.view.getUint16(this.take(2), true)
  }

  int32() {
    return this.view.getInt32(this.take(4), true)
  }

  /** A view of the received bytes, not a copy. */
  slice(count: number) {
    const start = this.take(count)
    return this.bytes.subarray(start, start + count)
  }

  characters(count: number) {
    let text = ''
    for (const code of this.slice(count)) text += String.fromCharCode(code)
    return text
  }
}
