import { ByteCursor, GrowingBytes } from './byteBuffer'

const longestField = 65535

/** Little-endian, without tags: both sides know the order of the fields. */
export class PackWriter {
  private readonly out = new GrowingBytes()

  WriteInt16Field(value: number) {
    this.out.uint16(value)
  }

  WriteInt32Field(value: number) {
    this.out.int32(value)
  }

  /** Exact up to 2^53. */
  WriteInt64Field(value: number) {
    this.out.int32((value % 2 ** 32) | 0)
    this.out.int32(Math.floor(value / 2 ** 32))
  }

  WriteStringField(text: string) {
    this.writeLength(text.length)
    this.out.characters(text)
  }

  WriteArrayBufferField(bytes: Uint8Array) {
    this.writeLength(bytes.length)
    this.out.append(bytes)
  }

  getArrayBuffer() {
    return this.out.written()
  }

  private writeLength(length: number) {
    if (length > longestField) throw new RangeError(`A command field holds ${longestField} bytes, not ${length}.`)
    this.out.uint16(length)
  }
}

export class PackReader {
  private readonly input: ByteCursor

  constructor(bytes: Uint8Array) {
    this.input = new ByteCursor(bytes)
  }

  ReadInt16Field() {
    return this.input.uint16()
  }

  ReadInt32Field() {
    return this.input.int32()
  }

  ReadInt64Field() {
    const low = this.input.int32() >>> 0
    return low + (this.input.int32() >>> 0) * 2 ** 32
  }

  ReadStringField() {
    return this.input.characters(this.input.uint16())
  }

  ReadArrayBufferField() {
    return this.input.slice(this.input.uint16())
  }
}

interface PackValues {
  u16: number
  i32: number
  u64: number
  text16: string
  bytes16: Uint8Array
}

type PlainKind = keyof PackValues
type Kind = PlainKind | { listOf: PlainKind | Record<string, PlainKind> }
type PackFields = Record<string, Kind>

type ValueOf<K> = K extends PlainKind
  ? PackValues[K]
  : K extends { listOf: infer Item }
    ? ValueOf<Item>[]
    : { [Name in keyof K]: ValueOf<K[Name]> }
export type PackValue<Fields extends PackFields> = { [Name in keyof Fields]: ValueOf<Fields[Name]> }

const defaults: PackValues = { u16: 0, i32: 0, u64: 0, text16: '', bytes16: new Uint8Array() }

const plainKinds: { [K in PlainKind]: [(writer: PackWriter, value: any) => void, (reader: PackReader) => unknown] } = {
  u16: [(writer, value) => writer.WriteInt16Field(value), (reader) => reader.ReadInt16Field()],
  i32: [(writer, value) => writer.WriteInt32Field(value), (reader) => reader.ReadInt32Field()],
  u64: [(writer, value) => writer.WriteInt64Field(value), (reader) => reader.ReadInt64Field()],
  text16: [(writer, value) => writer.WriteStringField(value), (reader) => reader.ReadStringField()],
  bytes16: [(writer, value) => writer.WriteArrayBufferField(value), (reader) => reader.ReadArrayBufferField()],
}

/** A record of fixed-width fields in the order given. */
export function packRecord<const Fields extends PackFields>(fields: Fields) {
  return {
    /** Missing fields are written with their defaults. */
    Encode(record: Partial<PackValue<Fields>>) {
      const writer = new PackWriter()
      writeFields(writer, fields, record)
      return writer.getArrayBuffer()
    },
    Decode: (bytes: Uint8Array) => readFields(new PackReader(bytes), fields) as PackValue<Fields>,
  }
}

function writeFields(writer: PackWriter, fields: PackFields, record: Record<string, any>) {
  for (const [name, kind] of Object.entries(fields)) {
    if (typeof kind === 'string') {
      plainKinds[kind][0](writer, record[name] ?? defaults[kind])
      continue
    }
    const items: any[] = record[name] ?? []
    writer.WriteInt32Field(items.length)
    for (const item of items) {
      if (typeof kind.listOf === 'string') plainKinds[kind.listOf][0](writer, item)
      else writeFields(writer, kind.listOf, item)
    }
  }
}

function readFields(reader: PackReader, fields: PackFields) {
  const record: Record<string, unknown> = {}
  for (const [name, kind] of Object.entries(fields)) {
    record[name] = typeof kind === 'string' ? plainKinds[kind][1](reader) : readList(reader, kind.listOf)
  }
  return record
}

function readList(reader: PackReader, item: PlainKind | Record<string, PlainKind>) {
  const items: unknown[] = []
  // A wrong count ends with the bytes, not with an endless list.
  for (let left = reader.ReadInt32Field(); left > 0; left--) {
    items.push(typeof item === 'string' ? plainKinds[item][1](reader) : readFields(reader, item))
  }
  return items
}
