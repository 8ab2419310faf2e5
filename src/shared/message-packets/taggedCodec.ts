import { ByteCursor, GrowingBytes } from './byteBuffer'

/** Every field starts with its number and how it is written. */
const varint = 0
const lengthDelimited = 2

const head = (field: number, wire: number) => (field << 3) | wire

/** Writes fields in ascending order of their numbers, empty ones too: readers rely on it. */
export class RtmqWriter {
  private readonly out = new GrowingBytes()

  WriteIntField(field: number, value: number) {
    this.out.byte(head(field, varint))
    this.writeVarint(value)
  }

  WriteBooleanField(field: number, value: boolean) {
    this.WriteIntField(field, value ? 1 : 0)
  }

  WriteStringField(field: number, text: string) {
    this.out.byte(head(field, lengthDelimited))
    this.writeVarint(text.length)
    this.out.characters(text)
  }

  WriteArrayBufferField(field: number, bytes: Uint8Array) {
    this.out.byte(head(field, lengthDelimited))
    this.writeVarint(bytes.length)
    this.out.append(bytes)
  }

  getArrayBuffer() {
    return this.out.written()
  }

  private writeVarint(value: number) {
    // Values go up to 2^53, too wide for bit operators.
    while (value > 127) {
      this.out.byte((value % 128) + 128)
      value = Math.floor(value / 128)
    }
    this.out.byte(value)
  }
}

/** Reads fields in the order they were written. A field that isn't next is absent and has its default. */
export class RtmqReader {
  private readonly input: ByteCursor

  constructor(bytes: Uint8Array) {
    this.input = new ByteCursor(bytes)
  }

  ReadIntField(field: number) {
    return this.isNext(field, varint) ? this.readVarint() : 0
  }

  ReadStringField(field: number) {
    return this.isNext(field, lengthDelimited) ? this.input.characters(this.readVarint()) : ''
  }

  ReadArrayField(field: number) {
    return this.isNext(field, lengthDelimited) ? this.input.slice(this.readVarint()) : new Uint8Array()
  }

  private isNext(field: number, wire: number) {
    if (this.input.peek() !== head(field, wire)) return false
    this.input.byte()
    return true
  }

  private readVarint() {
    let value = 0
    for (let factor = 1; ; factor *= 128) {
      const byte = this.input.byte()
      value += (byte & 127) * factor
      if (byte < 128) return value
    }
  }
}

interface TaggedValues {
  int: number
  boolean: boolean
  text: string
  bytes: Uint8Array
}

type TaggedFields = Record<string, keyof TaggedValues>
export type TaggedValue<Fields extends TaggedFields> = { [Name in keyof Fields]: TaggedValues[Fields[Name]] }

/** A record whose fields are numbered from 1 in the order given. */
export function taggedRecord<const Fields extends TaggedFields>(fields: Fields) {
  const kinds = Object.entries(fields)
  return {
    /** Missing fields are written with their defaults. */
    Encode(record: Partial<TaggedValue<Fields>>) {
      const writer = new RtmqWriter()
      for (const [index, [name, kind]] of kinds.entries()) write(writer, index + 1, kind, record[name])
      return writer.getArrayBuffer()
    },
    Decode(bytes: Uint8Array) {
      const reader = new RtmqReader(bytes)
      const record: Record<string, unknown> = {}
      for (const [index, [name, kind]] of kinds.entries()) record[name] = read(reader, index + 1, kind)
      return record as TaggedValue<Fields>
    },
  }
}

function write(writer: RtmqWriter, field: number, kind: keyof TaggedValues, value: any) {
  if (kind === 'int') writer.WriteIntField(field, value ?? 0)
  else if (kind === 'boolean') writer.WriteBooleanField(field, value ?? false)
  else if (kind === 'text') writer.WriteStringField(field, value ?? '')
  else writer.WriteArrayBufferField(field, value ?? new Uint8Array())
}

function read(reader: RtmqReader, field: number, kind: keyof TaggedValues) {
  if (kind === 'int') return reader.ReadIntField(field)
  if (kind === 'boolean') return reader.ReadIntField(field) !== 0
  return kind === 'text' ? reader.ReadStringField(field) : reader.ReadArrayField(field)
}
