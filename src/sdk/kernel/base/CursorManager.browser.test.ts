/*
 * Checks in a real browser which element gets which cursor as the pointer moves. Each test starts
 * with a fresh stage, a nested element that asks for a pointer, and a text without a wish of its
 * own, so a hover over the text has to find its parent.
 */
import { userEvent } from 'vitest/browser'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { CursorManager } from './CursorManager'

let stage: HTMLElement
let button: HTMLElement
let text: HTMLElement
let cursors: CursorManager

beforeEach(() => {
  testKernel()
  document.body.innerHTML = `<div data-orvu-cursor="default" style="width: 300px; height: 300px">
    <div data-orvu-cursor="pointer" style="height: 100px"><p style="margin: 0; height: 50px">text</p></div></div>`
  stage = document.body.firstElementChild as HTMLElement
  button = stage.firstElementChild as HTMLElement
  text = button.firstElementChild as HTMLElement
  cursors = new CursorManager()
  cursors.init(stage)
})
afterEach(() => {
  cursors.unRegister()
  document.body.innerHTML = ''
})

test('the pointer shows what the nearest element asks for, unless a tool holds another cursor', async () => {
  await userEvent.hover(text)
  expect(button.style.cursor).toBe('pointer')
  cursors.setCursor('crosshair')
  // The new position makes the pointer move again, since an element gets its cursor on mousemove.
  // The stage had its crosshair from setCursor already.
  await userEvent.hover(text, { position: { x: 5, y: 5 } })
  expect([stage.style.cursor, button.style.cursor]).toEqual(['crosshair', 'crosshair'])
  cursors.setCursor()
  // Nothing moves here: refresh looks up the element at the last recorded pointer position.
  cursors.refresh()
  expect(button.style.cursor).toBe('pointer')
})

test('a stage that mounts again is followed, one that is gone is not', async () => {
  cursors.unRegister()
  await userEvent.hover(text)
  // With the listener removed, the hover leaves the fresh element without a style.
  expect(button.style.cursor).toBe('')
  cursors.init(stage)
  await userEvent.hover(text, { position: { x: 5, y: 5 } })
  expect(button.style.cursor).toBe('pointer')
})
