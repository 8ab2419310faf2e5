/*
 * Checks the rules that parsers of every kind rely on: how they are registered and found by scope,
 * how a record's fields are written, and what happens to content that can't be read or breaks its
 * schema. Each test gets its own services from `testParsers`, so a parser registered in one isn't
 * meant to show up in the next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { feMonitor } from '../kernel/monitor/feMonitor'
import { testParsers } from '../testing/testParsers'
import { ExtensionsSaveInfoParser } from './ExtensionsSaveInfoParser'
import { PointParser } from './values/numberTexts'
import { SaveInfoParser } from './SaveInfoParser'
import { isUnreadList } from './unknownFields'
import { UnknownSaveInfoParser } from './UnknownSaveInfoParser'

// Undoes the spy on `feMonitor`, which would otherwise stay in place for later tests.
afterEach(() => vi.restoreAllMocks())

const picture = { referenceId: 'r1', hash: 'h1', url: 'https://files/h1', extension: '.png', size: 3 }

/**
 * Gives a new class on each call, so two parsers can share a name and `toBe` can still tell them
 * apart.
 */
function parserNamed(saveName: string) {
  return class extends SaveInfoParser {
    static saveName = saveName
  }
}

test('a scope brings its own parsers, and the common one is preferred', () => {
  const { saveInfo } = testParsers([picture])
  const [own, common] = [parserNamed('Pronounce'), parserNamed('Pronounce')]
  saveInfo.register(own, 'HanziCard')
  expect(saveInfo.get('Pronounce')).toBeUndefined()
  expect(saveInfo.get('Pronounce', { scopeName: 'HanziCard' })).toBe(own)

  // A common parser may join a name that a scope already has. The other order fails, as the next
  // test shows.
  saveInfo.register(common)
  expect(saveInfo.get('Pronounce', { scopeName: 'HanziCard' })).toBe(common)
  expect(saveInfo.get('Pronounce', { scopeName: 'HanziCard', matchPolicy: 'ScopeFirst' })).toBe(own)
})

test('a common name is taken for every scope', () => {
  const { saveInfo } = testParsers([picture])
  // `Point` already has a common parser, so a scope can't claim the name afterwards.
  expect(() => saveInfo.register(PointParser, 'Shape')).toThrow('duplicate register: Point')
  expect(() => saveInfo.register(SaveInfoParser)).toThrow('saveName undefined')
})

test('fields are written by what they hold', () => {
  const { options } = testParsers([picture])
  const record = {
    _type: 'Anything',
    _inner: 1,
    count: 2,
    isOpen: true,
    nothing: null,
    missing: undefined,
    none: [],
    flags: [true, false],
    place: { _type: 'Point', x: 1, y: 2 },
    fill: { _type: 'ColorBrush', color: 'rgb(16, 32, 48)' },
    fills: [{ _type: 'ColorBrush', color: 'red' }, { _type: 'Other', size: 3 }, 'text'],
    _unknownFields: { Source: { _type: 'IdUri', id: 'lost', url: 'id://lost' }, Count: '7' },
  }
  // Names that start with an underscore, undefined values and empty lists are left out, while null
  // keeps its key with an undefined value; `toStrictEqual` sees that difference. The unknown
  // `Count` of '7' gives way to the record's own 2. In a list each item is wrapped in its kind or
  // in `Item`, but the single point becomes plain text.
  expect(SaveInfoParser.deparse(record, options)).toStrictEqual({
    Count: 2,
    IsOpen: 'True',
    Nothing: undefined,
    Flags: [{ Item: 'True' }, { Item: 'False' }],
    Place: '1,2',
    Fill: { ColorBrush: '#ff102030' },
    Fills: [{ ColorBrush: '#ffff0000' }, { Other: { Size: 3 } }, { Item: 'text' }],
    Source: 'id://lost',
  })
})

test('what nobody read comes back as it was, with its links', () => {
  const { options } = testParsers([picture])
  const node = { Known: '1', Deep: { List: [{ Link: 'id://r1' }, { Text: 'a' }] }, Other: ['a', 'b'] }
  const record = { known: 1, _unknownFields: undefined }
  // Works on a clone because links are replaced by records inside the node, and `node` is still
  // needed as it was for the comparison below.
  UnknownSaveInfoParser.parseUnknownFields(structuredClone(node), record, options.parseService)
  // `Known` isn't among the unknown fields, as the record has a field for it. The empty object
  // matches the second list item whatever it holds.
  expect(record._unknownFields).toMatchObject({ Deep: { List: [{ Link: { _type: 'HttpUri', hash: 'h1' } }, {}] } })

  const written = SaveInfoParser.deparse(record, options)
  expect(written).toEqual({ ...node, Known: 1 })
  // So the file writer can tell repeated children from a list that a parser made.
  expect(isUnreadList(written.Other)).toBe(true)
  expect(isUnreadList(written.Deep.List)).toBe(true)
})

test('children with a parser become extensions; those that fail stay untouched', () => {
  const { saveInfo, options } = testParsers([picture])
  class Note extends SaveInfoParser {
    static saveName = 'Note'
    static parse({ Text: text }: { Text: string }) {
      if (!text) throw new Error('empty')
      return { _type: 'Note', text }
    }
  }
  // Registered for a scope only, so a look-up without that scope wouldn't find it.
  saveInfo.register(Note, 'Note')
  const read = (node: Record<string, unknown>) => {
    const record = { extensions: [] }
    ExtensionsSaveInfoParser.parse(node, record, { options, isInjectScope: true })
    return record
  }
  expect(read({ Note: { Text: 'a' }, Other: 'b' })).toEqual({
    extensions: [{ _type: 'Note', text: 'a' }],
    _unknownFields: { Other: 'b' },
  })
  // The empty text makes `Note.parse` throw. The node then stays in `_unknownFields` and no
  // extension is added.
  expect(read({ Note: { Text: '' } })).toEqual({ extensions: [], _unknownFields: { Note: { Text: '' } } })
  const written = SaveInfoParser.deparse(read({ Note: { Text: 'a' }, Other: 'b' }), options)
  // Compared as entries because `toEqual` on objects ignores the order of keys: unknown fields
  // come first, then extensions.
  expect(Object.entries(ExtensionsSaveInfoParser.deparse(written))).toEqual([
    ['Other', 'b'],
    ['Note', { Text: 'a' }],
  ])
})

test('a record that breaks its rules is reported, and written all the same', () => {
  const { saveInfo, options } = testParsers([picture])
  class Strict extends SaveInfoParser {
    static saveName = 'Strict'
    static validate(record: unknown) {
      z.strictObject({ _type: z.string() }).parse(record)
    }
  }
  saveInfo.register(Strict)
  // `more` isn't in the strict schema, so `validate` throws; the written result must still contain
  // it.
  const record = { _type: 'Strict', more: 1 }
  const pushError = vi.spyOn(feMonitor, 'pushError')
  expect(SaveInfoParser.deparse(record, options)).toEqual({ More: 1 })
  expect(pushError).toHaveBeenCalledWith(expect.objectContaining({ module: 'strict validate error' }))
})
