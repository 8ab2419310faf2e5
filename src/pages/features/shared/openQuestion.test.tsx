/*
 * Lays a large answer card over the middle of the page or off to the side, and reads from the
 * commands its window got whether `openQuestion` minimized it.
 */
import { expect, onTestFinished, test } from 'vitest'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { openQuestion } from './openQuestion'

for (const [where, screenX, commands] of [
  ['in the middle makes room for a question', 0, [['pack']]],
  ['that was moved aside stays', 5000, []],
] as const) {
  test(`an answer card ${where}`, () => {
    const card = openTestWindow({ cKey: WindowKey.interaction })
    onTestFinished(card.close)
    // At 5000 the middle of the page gives a negative x in `coversMiddle`.
    Object.assign(card.currentWindow.getHandler()!, { screenX, screenY: 0, outerWidth: 3000, outerHeight: 3000 })
    card.commands.length = 0
    onTestFinished(openQuestion({ title: '确认结束课程？' }).destroy)
    expect(card.commands).toEqual(commands)
  })
}
