/*
 * Checks which contacts count as a palm and how wide they erase, running limits, test and size
 * together at slide scale 1.
 */
import { expect, test } from 'vitest'
import { isPalm, palmEraserSize, palmLimits } from './palmContact'

const WINDOWS = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64)'
const LINUX = 'Mozilla/5.0 (X11; Linux x86_64)'

/** What a contact with these radii erases. */
function erasedBy(userAgent: string, pixelRatio: number, radiusX: number, radiusY: number) {
  const limits = palmLimits(userAgent, pixelRatio)
  const contact = { radiusX, radiusY }
  return limits && isPalm(contact, limits) ? palmEraserSize(contact, limits, pixelRatio, 1) : undefined
}

// The broader palm exceeds the limit of 40 by 15, which passes the step at 10 but not 20: 60 + 10
// = 70. On Linux 340 / 4 = 85 is capped at 80.
for (const [what, userAgent, pixelRatio, radiusX, radiusY, width] of [
  ['a palm', WINDOWS, 1, 20, 45, 60],
  ['a broader one', WINDOWS, 1, 20, 55, 70],
  ['a whole hand', WINDOWS, 1, 50, 71, 90],
  ['a finger laid flat', WINDOWS, 1, 14, 60, undefined],
  ['a palm on a dense screen', WINDOWS, 2, 20, 26, 60],
  ['a finger on Linux', LINUX, 1, 60, 60, undefined],
  ['a palm on Linux', LINUX, 1, 340, 500, 80],
  ['a palm on Linux at 125 %', LINUX, 1.25, 420, 680, 80],
  ['a phone', 'Mozilla/5.0 (Linux; Android 13)', 1, 900, 900, undefined],
] as const)
  test(`${what} erases ${width ?? 'nothing'}`, () =>
    expect(erasedBy(userAgent, pixelRatio, radiusX, radiusY)?.width).toBe(width))
