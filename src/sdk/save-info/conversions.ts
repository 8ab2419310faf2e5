import 'reflect-metadata'

/** Between the texts of the courseware file and the values of its records. */

/** The kind in a one-key node {Kind: form}. */
export function getTypeName(node: unknown): string {
  return Object.keys(node ?? {})[0] ?? ''
}

/** Each of the few thousand names is asked for again and again while a courseware is read. */
function remembered(convert: (text: string) => string) {
  const results = new Map<string, string>()
  return (text: string): string => {
    let result = results.get(text)
    if (result === undefined) results.set(text, (result = convert(text)))
    return result
  }
}

/** From a record's field to the name of its stored child. */
export const toPascal = remembered((text) => text.charAt(0).toUpperCase() + text.slice(1))
/** The way back. */
export const fieldOf = remembered((text) => text.charAt(0).toLowerCase() + text.slice(1))

export function toCamel(text: string): string {
  return text.replace(/\b\w/g, (first) => first.toLowerCase())
}

export function string2boolean(text: unknown): boolean {
  return String(text).toLowerCase() === 'true'
}

export function boolean2String(value: unknown): 'True' | 'False' {
  return value ? 'True' : 'False'
}

/** Inner fields live in memory only. */
export function isInnerField(key: string): boolean {
  return key.startsWith('_')
}

export function _isNumber(value: unknown): value is number {
  return typeof value === 'number' && !Number.isNaN(value)
}

/** An empty text counts as 0. */
export function parseNumberSafely(value: unknown, defaultValue: number): number
export function parseNumberSafely(value: unknown, defaultValue?: number): number | undefined
export function parseNumberSafely(value: unknown, defaultValue?: number): number | undefined {
  const number = value === null ? NaN : Number(value)
  return Number.isNaN(number) ? defaultValue : number
}

/** Items that can't be read or give nothing are left out. */
export function parseArraySafely<Item, Result>(value: readonly Item[] | unknown, read: (item: Item) => Result) {
  const results: NonNullable<Result>[] = []
  if (!Array.isArray(value)) return results
  for (const item of value as Item[]) {
    try {
      const result = read(item)
      if (result !== undefined && result !== null && result !== '') results.push(result)
    } catch {
      // One bad item must not cost the others.
    }
  }
  return results
}

/** The texts of a list of <Item>. Others are left out. */
export function textItems(list: unknown): string[] {
  return parseArraySafely(list, (node: { Item?: unknown }) => (typeof node.Item === 'string' ? node.Item : undefined))
}

/** Gives the text when it is one of the members. */
export function parseEnum<Member extends string>(
  members: Readonly<Record<string, Member>>,
  text: unknown,
): Member | undefined {
  return Object.values(members).find((member) => member === text)
}

/** Attaches a value to a class member as metadata. */
export function saveInfoContract(contract: unknown): PropertyDecorator {
  return Reflect.metadata('contract', contract)
}
