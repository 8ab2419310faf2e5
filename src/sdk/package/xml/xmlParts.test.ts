import { expect, test } from 'vitest'
import { deparseUnknownReferences, type StoredNode } from '../../save-info/unknownFields'
import { testParsers } from '../../testing/testParsers'
import { decodeXml } from './decodeXml'
import { toJsonx } from './toJsonx'
import { toXml } from './toXml'

test('lists keep the order of their children, other elements their names', () => {
  const xml = `\uFEFF<Slide a="1">
    <Elements><Shape><Id>1</Id></Shape><Text/><Shape> </Shape></Elements>
    <Slides></Slides>
    <Mark>a</Mark><Data><ChartData><X>1</X></ChartData></Data><Mark><![CDATA[<b>]]></Mark>
    <ChartData><X>1</X></ChartData>
    <Items><A>1</A></Items><Items><B>2</B></Items>
  </Slide>`
  expect(toJsonx(xml)).toEqual({
    Slide: {
      Elements: [{ Shape: { Id: '1' } }, { Text: '' }, { Shape: ' ' }],
      Slides: '',
      Mark: ['a', '<b>'],
      Data: [{ ChartData: [{ X: '1' }] }],
      ChartData: { X: '1' },
      Items: [[{ A: '1' }], [{ B: '2' }]],
    },
  })
  expect(toJsonx(' \n')).toBeUndefined()
  for (const broken of ['<A><B></A>', '<A>&unknown;</A>', 'text', '<!DOCTYPE A [<!ENTITY b "c">]><A>&b;</A>'])
    expect(() => toJsonx(broken), broken).toThrow()
})

for (const [encoding, start, letters] of [
  ['UTF-16 with its mark', [0xff, 0xfe], [...Buffer.from('<A>中</A>', 'utf16le')]],
  ['GB2312 by its declaration', [...Buffer.from('<?xml version="1.0" encoding="gb2312"?><A>')], [0xd6, 0xd0]],
  [
    'UTF-8 that calls itself UTF-16',
    [...Buffer.from('<?xml version="1.0" encoding="utf-16"?>')],
    [...Buffer.from('中')],
  ],
] as const)
  test(`a part is read in its own encoding: ${encoding}`, () =>
    expect(decodeXml(new Uint8Array([...start, ...letters]).buffer)).toContain('中'))

test('a part is written one element a line', () => {
  const part = {
    R: { A: ['1', true], B: { C: 'a & b <\r\n\u0007\uD800😀' }, D: [{ E: null }, { F: 2 }], G: [], H: {} },
  }
  expect(toXml(part).split('\r\n')).toEqual([
    '<R>',
    '  <A>1</A>',
    '  <A>true</A>',
    '  <B>',
    '    <C>a &amp; b &lt;&#xD;\n😀</C>',
    '  </B>',
    '  <D>',
    '    <E></E>',
    '    <F>2</F>',
    '  </D>',
    '  <G></G>',
    '  <H></H>',
    '</R>',
  ])
})

for (const [what, xml] of [
  ['a record', '<Pin><X>1</X></Pin><Pin><X>2</X></Pin>'],
  ['a longer record', '<Pin><X>1</X><Y>1</Y></Pin><Pin><X>2</X><Y>1</Y></Pin>'],
  ['a list', '<Items><A>1</A><A>2</A></Items><Items><B>2</B></Items>'],
  ['a text beside a record', '<Pin>1</Pin><Pin><X>2</X></Pin>'],
  ['an empty list', '<Items></Items><Items><A>1</A></Items>'],
])
  test(`an element that nobody read comes back as often as it was there: ${what}`, () => {
    const { options } = testParsers()
    const stored = toJsonx(`<Slide><New>${xml}</New></Slide>`)
    const written = deparseUnknownReferences(structuredClone(stored), options.parseService) as StoredNode
    expect(toJsonx(toXml(written))).toEqual(stored)
  })
