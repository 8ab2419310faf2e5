/*
 * Checks each place getKeyBoardXY can choose, for a 200 by 100 element and a keyboard of 642 by
 * 348. At x = 1000, y = 100 there is room below, as 200 + 348 + 10 < 720, but 1000 + 642 passes
 * 1280, so x becomes 1200 - 642 = 558.
 */
import { expect, test } from 'vitest'
import { getKeyBoardXY } from './keyboardPlace'

const slide = { slideWidth: 1280, slideHeight: 720, elWidth: 200, elHeight: 100 }

for (const [where, element, expected] of [
  ['below the element', { x: 100, y: 100 }, [100, 210]],
  ['below it, with the right edges in line', { x: 1000, y: 100 }, [558, 210]],
  ['right of it', { x: 100, y: 500 }, [310, 252]],
  ['left of it', { x: 900, y: 500 }, [248, 252]],
  ['above it', { x: 500, y: 500 }, [500, 142]],
  ['at the top of the slide, where it fits nowhere', { x: 500, y: 300 }, [500, 0]],
  ['below it on a slide that is shown twice as large', { x: 500, y: 300, scaleRatio: 2 }, [500, 410]],
] as const)
  test(`the keyboard opens ${where}`, () => {
    const { keyBoardX, keyBoardY } = getKeyBoardXY({ ...slide, ...element })
    expect([keyBoardX, keyBoardY]).toEqual(expected)
  })
