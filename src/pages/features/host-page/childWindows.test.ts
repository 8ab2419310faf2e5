/*
 * Checks the window declarations against the route table and against several screen widths. The
 * declarations are computed from a plain machine description, so no window has to open.
 */
import { expect, test } from 'vitest'
import { findRoute } from '@pages/routes'
import { declareChildWindows, declareCommentLayer, type Machine } from './childWindows'

const size = { width: 1920, height: 1080 }
const machine: Machine = { platform: 'linux', screen: size, workArea: size }

test('every window has its own page', () => {
  // The comment layer is declared by a function of its own and has to be added to be covered.
  const declared = [...declareChildWindows(machine), declareCommentLayer(machine, 'OTHER')]
  expect(declared.map(({ routePath }) => findRoute(routePath!, undefined)?.cKey)).toEqual(
    declared.map(({ cKey }) => cKey),
  )
})

// The main window first grows at 2560, aiLearn already at 1920.
for (const [width, main, aiLearn] of [
  [1280, '1248 x 720', '1248 x 720'],
  [1600, '1248 x 720', '1248 x 720'],
  [1920, '1248 x 720', '1600 x 948'],
  [2560, '1440 x 900', '1600 x 948'],
] as const)
  test(`the large windows fit a screen that is ${width} pixels wide`, () => {
    // Only the screen differs from the base machine; its work area stays 1920 by 1080.
    const screen = { width, height: 1080 }
    const windows = declareChildWindows({ ...machine, screen })
    const sizeOf = (key: string) => {
      const declared = windows.find(({ cKey }) => cKey === key)!
      return `${declared.width} x ${declared.height}`
    }
    expect([sizeOf('main'), sizeOf('aiLearn')]).toEqual([main, aiLearn])
  })
