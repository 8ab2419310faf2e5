/*
 * Reads stored nodes with the real slide, board and document parsers, writes the records again and
 * compares the result with the input. The slide test covers content that is known, unknown or
 * unreadable; the others cover empty nodes, half a size and a second spelling. The expected values
 * show what may change on the way: order, number texts and parts left out on purpose.
 */
import { expect, test } from 'vitest'
import { testParsers } from '../../testing/testParsers'
import type { StoredNode } from '../unknownFields'
import { BoardSaveInfoParser } from './BoardSaveInfoParser'
import { DocumentSaveInfoParser } from './DocumentSaveInfoParser'
import { SlideSaveInfoParser } from './SlideSaveInfoParser'

const picture = { referenceId: 'r1', hash: 'h1', url: 'https://files/h1', size: 3 }
const box = { Id: 'e1', X: 1, Y: 2, Width: 3, Height: 4 }
const flags = { IsLocked: 'False', CanClone: 'False', HasMask: 'False', ShowRotateOrigin: 'False' }
const animation = { Id: 'a1', Number: 1, Duration: 5, Delay: 0, Start: 1, End: 0, RepeatBehavior: 1 }

test('a slide that is read and written again has the same content', () => {
  const { options, links } = testParsers([picture])
  const fades = [{ Animation: { Type: 'FadeIn', ...animation, Category: 'Appearance' } }]
  const known = { Shape: { ...box, ...flags, Rotation: 0, Animations: fades, Color: 'rgb(1, 2, 3)' } }
  // Mixes child shapes that must all come back unchanged: an empty form, a nested form, a plain
  // text, a link and a list of bare texts.
  const newer = {
    Hologram: {
      ...box,
      ...flags,
      Rotation: 0,
      Effects: [{ Mirror: {} }, { Sparkle: { Size: '3' } }, { Shine: 'much' }],
      Film: 'id://r1',
      Parts: ['a', 'b'],
    },
  }
  // A text where an element has its form: it is missing from record.elements below, yet has to be
  // written again.
  const unreadable = { Picture: 'id://r1' }
  const textOnly = { Caption: 'hello' }
  // Builds both the input and the expected output, so the two differ only in their elements. Its
  // values already have the type that writing gives, such as the number 1280.
  const slide = (elements: StoredNode[]) => ({
    Slide: {
      Id: 's1',
      Width: 1280,
      Height: 720,
      KeepIndependentSize: true,
      Background: { ColorBrush: '#ffffffff' },
      SlideNote: { SizeToContent: 'Height', Text: 'note' },
      ThemeForSlide: { ThemeId: 2 },
      AnimationOrders: [{ Item: 'a1' }],
      TransitionKey: 'Fade',
      Duration: 20,
      Elements: elements,
      Extensions: [{ Old: '1' }],
      Newer: { Link: 'id://r1' },
      StageElementsExtension: { Elements: [known] },
    },
  })

  // Remark is one of blackElementTypes, so the expected output lacks it.
  const remark = { Remark: box }
  // The clone keeps the nodes that the expectation uses again apart from those that the parser
  // gets.
  const stored = structuredClone(slide([textOnly, unreadable, remark, known, newer]))
  const record = SlideSaveInfoParser.parse(stored, options)
  expect(record.elements).toMatchObject([
    { _type: 'Shape', x: 1, animations: [{ _type: 'Animation', type: 'FadeIn', category: 'Appearance' }] },
    { _type: 'Hologram', width: 3 },
  ])
  expect(record.extensions).toMatchObject([{ _type: 'StageElementsExtension', elements: [{ _type: 'Shape' }] }])
  // The id occurs three times in the input but has one entry.
  expect([...links.keys()]).toEqual(['r1'])

  // While the slide plays, its animations know their element.
  Object.assign(record.elements[0].animations[0], { targetId: 'model-1', elementId: 'model-1' })
  // The readable elements come first, then the unread ones, each group in its old order. The ids
  // added to the animation must not show up.
  expect(SlideSaveInfoParser.deparse(record, options)).toEqual(slide([known, newer, textOnly, unreadable]))
})

test('a slide without anything on it keeps its empty lists', () => {
  const { options } = testParsers()
  // The sizes are texts and Elements is no list.
  const record = SlideSaveInfoParser.parse({ Slide: { Id: 's1', Width: '4', Height: '3', Elements: '' } }, options)
  expect(record).toMatchObject({ elements: [], transitionKey: '', duration: 0, slideNote: undefined })
  expect(record).not.toHaveProperty('_isBackgroundAlone')
  record.duration = { _type: 'TimeSpan', ticks: 7 }
  const { Slide: node } = SlideSaveInfoParser.deparse(record, options)
  expect(node).toMatchObject({ Elements: [], AnimationOrders: [], Duration: 7 })
  // Both keys are there even though their values are undefined.
  expect(Object.keys(node)).toEqual(expect.arrayContaining(['ThemeForSlide', 'SlideNote']))
})

test('the board has its whole size or none', () => {
  const { options } = testParsers()
  // No field reads More, so it has to come back through the unknown fields.
  const board = { Slides: [{ Item: 's1' }, { Item: 's2' }], ThemeForBoard: undefined, More: 'a' }
  const read = (size: object) => BoardSaveInfoParser.parse({ Board: { ...size, ...board } }, options)
  expect(read({ SlideWidth: '1280' })).toMatchObject({ slides: ['s1', 's2'], slideWidth: 1280 })
  // The width was read as 1280, but without a height it isn't written.
  expect(BoardSaveInfoParser.deparse(read({ SlideWidth: '1280' }), options)).toEqual({ Board: board })
  const size = { SlideWidth: 1280, SlideHeight: 720 }
  expect(BoardSaveInfoParser.deparse(read(size), options)).toEqual({ Board: { ...size, ...board } })
  expect(BoardSaveInfoParser.parse({ Board: { Slides: '' } }, options).slides).toEqual([])
})

test('the date of the document has two spellings', () => {
  const document = DocumentSaveInfoParser.parse({ Document: { Name: '课件', createdDateTime: 'then', Other: 'x' } })
  // Other is gone, and the date has moved to the PascalCase name.
  expect(DocumentSaveInfoParser.deparse(document)).toEqual({ Document: { Name: '课件', CreatedDateTime: 'then' } })
})
