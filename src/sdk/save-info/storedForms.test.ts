/*
 * Checks how stored values become records and how they are written back. Each row of the table is
 * parsed by the parser registered under its kind, compared with the expected record, and then
 * written by the parser that the record's own type names. The tests after the table cover looking
 * up links by address, pack addresses, and the small conversions of texts, colours and slide
 * order.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { testParsers } from '../testing/testParsers'
import { parseArraySafely, parseNumberSafely, string2boolean, toPascal } from './conversions'
import { packUriToHttpUrl } from './links/packUri'
import { SaveInfoParser } from './SaveInfoParser'
import { sortSlideItem } from './slideOrder'
import { formatColor, hexRgba2HexArgb } from './storedColors'
import { imageBrushCreator } from './values/brushCreators'

const picture = { referenceId: 'r1', hash: 'h1', url: 'https://files/h1', miniUrl: 'm', extension: '.png', size: 3 }
const local = { referenceId: 'r2', hash: 'h2', url: 'blob:2', size: 4 }

const brushOfPicture = {
  TileMode: 'Tile',
  ViewboxUnits: 'RelativeToBoundingBox',
  ViewportUnits: 'Absolute',
  Viewbox: '0,0,1,1',
  Viewport: '0,0,0.5,1',
  RelativeMatrixTransform: '1,0,0,1,0,0',
  Opacity: 1,
}

// Written as it was read where the last column is missing.
for (const [kind, stored, record, written = stored] of [
  ['Size', '100,', { width: 100, height: 0 }, '100,0'],
  ['Rect', '1,2', { left: 1, top: 2, width: 1, height: 1 }, '1,2,1,1'],
  ['ColorBrush', '#FF102030', { color: 'rgb(16, 32, 48)' }, { ColorBrush: '#ff102030' }],
  [
    'LinearGradientBrush',
    { StartPoint: '0,0', EndPoint: '1,0', Opacity: 1, GradientStops: ' #ffff0000,0 #ff0000ff,1 ' },
    { endPoint: { x: 1, y: 0 }, gradientStops: [{ color: 'rgb(255, 0, 0)' }, { offset: 1 }] },
    {
      LinearGradientBrush: {
        StartPoint: '0,0',
        EndPoint: '1,0',
        Opacity: 1,
        GradientStops: '#ffff0000,0 #ff0000ff,1',
      },
    },
  ],
  [
    'ImageBrush',
    { Source: 'id://r1', ...brushOfPicture, Kept: 'a' },
    { source: { _type: 'HttpUri', hash: 'h1', miniUrl: 'm' }, stretch: 'None', viewport: { width: 0.5 } },
    { ImageBrush: { Source: 'id://r1', Stretch: 'None', ...brushOfPicture, Kept: 'a' } },
  ],
  [
    'PresetGeometry',
    { GeometryType: 'Arc', Adjusts: [{ Adjust: { Id: '0', ScaleX: 0.5, ScaleY: 1 } }] },
    { geometryType: 'Arc', adjusts: [{ id: '0', scaleX: 0.5, scaleY: 1 }] },
    { PresetGeometry: { GeometryType: 'Arc', Adjusts: [{ Adjust: { Id: '0', ScaleX: 0.5, ScaleY: 1 } }] } },
  ],
  ['DashStyle', { Dashes: [{ Item: 4 }, { Item: 0 }], Offset: 1 }, { dashes: [4, 0], offset: 1 }],
  ['TimeSpan', { Ticks: 20 }, { ticks: 20 }],
  ['TimeSpan', '20', { ticks: 20 }, 20],
  ['Glow', { Color: '#ff000080', Opacity: 1, BlurRadius: 2 }, { color: 'rgba(255, 0, 0, 0.50)' }],
  ['HttpUri', 'id://r1', { _type: 'HttpUri', _originRefId: 'r1', _extraInfo: { size: 3, extension: '.png' } }],
  ['HttpUri', 'id://r2', { _type: 'BlobUri', url: 'blob:2' }],
  ['HttpUri', 'id://lost', { _type: 'IdUri', id: 'lost' }],
  ['HttpUri', 'https://elsewhere/a.png', { _type: 'IdUri', id: '' }],
  ['HttpUri', 'app://pack/a.png', { _type: 'AppUri', url: 'pack/a.png', httpUrl: '' }],
] as [string, unknown, SaveRecord, unknown?][])
  test(`a ${kind} stored as ${JSON.stringify(stored).slice(0, 40)}`, () => {
    // Each row gets parsers of its own, so links noted by one row can't affect the next.
    const { saveInfo, options } = testParsers([picture, local])
    const read = saveInfo.get(kind)!.parse!(stored, options)
    // Compares just the fields that the row lists; the Glow row, for example, says nothing of the
    // radius.
    expect(read).toMatchObject(record)
    // The writer is looked up by the type of the record and not by the kind of the row, because
    // the HttpUri parser also returns BlobUri, IdUri and AppUri records. The colour of a brush
    // comes back in lower case, which is why such rows have a last column.
    expect(saveInfo.get(read._type)!.deparse!(read, options)).toEqual(written)
  })

test('a link made from an address finds its resource, and links without one are reported', () => {
  const { saveInfo, options, links, unknownLinks } = testParsers([picture])
  const link = { _type: 'HttpUri', url: picture.url }
  expect(SaveInfoParser.deparse(imageBrushCreator(link as never), options).Source).toBe('id://r1')
  expect(links.get('r1')).toMatchObject({ hash: 'h1', _originRefId: 'r1' })
  // The hash and the id went into the record in links; the object that was passed in has to stay
  // as it was.
  expect(link).toEqual({ _type: 'HttpUri', url: picture.url })

  saveInfo.get('HttpUri')!.parse!('id://lost', options)
  // No resource has the id "lost", so reading the link files it under that id.
  expect([...unknownLinks.keys()]).toEqual(['lost'])
})

test('one folder of the desktop application is on the web too', () => {
  testParsers()
  const pack = 'pack://application:,,,/Vellorax.Resources;component/Resources'
  // The folder name is replaced by "/static/orvu" and the rest of the path is kept. Another folder
  // gives an empty text instead of an error.
  expect(packUriToHttpUrl(`${pack}/VuravadOvezi/a/b.png`)).toBe('/static/orvu/a/b.png')
  expect(packUriToHttpUrl(`${pack}/Other/b.png`)).toBe('')
})

test('texts become values', () => {
  // An empty text counts as 0 and doesn't take the fallback of 1, unlike "x" and undefined.
  expect(['', 'x', undefined, ' 12 '].map((text) => parseNumberSafely(text, 1))).toEqual([0, 1, 1, 12])
  expect(['TRUE', '1', undefined].map(string2boolean)).toEqual([true, false, false])
  // "x" makes JSON.parse throw and is left out, while 0 stays although it is falsy.
  expect(parseArraySafely(['1', 'x', '0'], (text: string) => JSON.parse(text))).toEqual([1, 0])
  expect(['x', 'rotateOrigin', '_type'].map(toPascal)).toEqual(['X', 'RotateOrigin', '_type'])
  // "nonsense" has eight characters, so it still goes through tinycolor and ends as black.
  expect(['#80FF0000', '#FF0000', 'nonsense', ''].map(formatColor)).toEqual([
    'rgba(255, 0, 0, 0.5)',
    'rgb(255, 0, 0)',
    'rgb(0, 0, 0)',
    '',
  ])
  expect(hexRgba2HexArgb('rgba(255, 0, 0, 0.5)')).toBe('#80ff0000')
  // Compared as texts, "10" would come before "9", so this pair shows that the numbers are
  // compared.
  const paths = [10, 9].map((number) => ({ path: `Slides\\Slide_${number}.xml` }))
  expect(paths.toSorted(sortSlideItem)).toEqual(paths.toReversed())
})
