import { memoize } from 'lodash-es'
import { toNumbered } from '../pinyin/pinyinText'

/**
 * Letters as children learn to write them: strokes in their order, as the middle of the pen's line. In card pixels from
 * the left edge of the letter and from the writing line on which it stands.
 */
export interface Letter {
  strokes: string[]
  /** Where the ink begins. Tone marks may be wider than their letter. */
  left: number
  width: number
}

export const PEN_WIDTH = 4
/** Between the four writing lines; small letters fill the space in the middle. */
export const LINE_SPACE = 27

const bowlLeftOfStem = 'M25-13.5a11.5 11.5 0 1 0 0 .01'
const bowlRightOfStem = 'M2-13.5a11.5 11.5 0 1 1 0 .01'

const letters: Record<string, [width: number, ...strokes: string[]]> = {
  a: [27, bowlLeftOfStem, 'M25-25v23'],
  b: [27, 'M2-52v50', bowlRightOfStem],
  c: [24, 'M21.6-21.6a11.5 11.5 0 1 0 0 16.2'],
  d: [27, bowlLeftOfStem, 'M25-52v50'],
  e: [27, 'M3-13.5h22a11.5 11.5 0 1 0-3.4 8.1'],
  f: [18, 'M16-51.5a9 9 0 0 0-9 9v40.5', 'M2-25h12'],
  g: [27, bowlLeftOfStem, 'M25-25v38a11.5 11.5 0 0 1-21.5 5.5'],
  h: [24, 'M2-52v50', 'M2-15a10 10 0 0 1 20 0v13'],
  i: [4, 'M2-25v23', 'M2-36v.01'],
  j: [10, 'M8-25v42a8 8 0 0 1-6 7.7', 'M8-36v.01'],
  k: [22, 'M2-52v50', 'M19-25l-17 13', 'M8-16.5l12 14.5'],
  l: [4, 'M2-52v50'],
  m: [36, 'M2-25v23', 'M2-17a8 8 0 0 1 16 0v15', 'M18-17a8 8 0 0 1 16 0v15'],
  n: [24, 'M2-25v23', 'M2-15a10 10 0 0 1 20 0v13'],
  o: [27, 'M13.5-25a11.5 11.5 0 1 0 .01 0'],
  p: [27, 'M2-25v50', bowlRightOfStem],
  q: [27, bowlLeftOfStem, 'M25-25v50'],
  r: [16, 'M2-25v23', 'M2-15a10 10 0 0 1 12-9.8'],
  s: [
    21,
    'M18.5-20.5c-2-3-5-4.5-8-4.5c-4.5 0-7.5 2.2-7.5 5.6c0 7.6 16 4 16 11.6c0 3.6-3.5 5.8-8.2 5.8c-3.8 0-7-1.7-8.8-4.8',
  ],
  t: [18, 'M7-42v32a8 8 0 0 0 9 7.9', 'M2-25h13'],
  u: [24, 'M2-25v13a10 10 0 0 0 20 0v-13', 'M22-25v23'],
  w: [36, 'M2-25l8 23l8-23l8 23l8-23'],
  x: [21, 'M2-25l17 23', 'M19-25l-17 23'],
  y: [26, 'M3-25l11 23', 'M24-25l-21.7 50'],
  z: [21, 'M2-25h17l-17 23h17'],
  ü: [24, 'M2-25v13a10 10 0 0 0 20 0v-13', 'M22-25v23', 'M7-34v.01', 'M17-34v.01'],
}

const MARK_WIDTH = 20
/** Of tones 1 to 4, around the middle of the letter. */
const marks: ((middle: number, bottom: number) => string)[] = [
  (x, y) => `M${x - 8} ${y - 5}h16`,
  (x, y) => `M${x - 6} ${y}l12-11`,
  (x, y) => `M${x - 7} ${y - 11}l7 10l7-10`,
  (x, y) => `M${x - 6} ${y - 11}l12 11`,
]

/** A character that isn't part of pinyin takes no room. */
export const drawLetter = memoize((character: string): Letter => {
  const [name, tone] = toNumbered(character)
  const [width, ...strokes] = letters[name] ?? [0]
  if (!tone) return { strokes, left: 0, width }
  const middle = width / 2
  const mark = marks[Number(tone) - 1](middle, name === 'ü' ? -42 : -33)
  // It takes the place of the dot.
  const unmarked = name === 'i' ? strokes.slice(0, 1) : strokes
  return {
    strokes: [...unmarked, mark],
    left: Math.min(0, middle - MARK_WIDTH / 2),
    width: Math.max(width, MARK_WIDTH),
  }
})
