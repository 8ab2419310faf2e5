/*
 * Checks which key and wheel events a listener of the whole page may take for its area. Each test
 * builds a small page, dispatches a real event at one element and asks `isForArea` or `isOverArea`
 * from inside a listener. Asking during the dispatch matters, because both read `composedPath()`,
 * which is empty once the dispatch is over.
 */
import { afterEach, expect, test } from 'vitest'
import { isForArea, isOverArea } from './isForArea'

afterEach(() => document.body.replaceChildren())

/**
 * The style goes on the wrapper, so a closed dialog is hidden by its parent and still matches
 * `[aria-modal=true]`.
 */
const dialog = (content: string, style = '') => `<div style="${style}"><div aria-modal="true">${content}</div></div>`

for (const [what, page, isFor] of [
  ['the page', '<i id="area"></i><b id="target"></b>', true],
  ['a tick box', '<i id="area"></i><input type="checkbox" id="target">', true],
  ['a text field', '<i id="area"><input id="target"></i>', false],
  ['a large text field', '<i id="area"></i><textarea id="target"></textarea>', false],
  ['the field of the area itself', '<i id="area"><textarea id="target" class="own"></textarea></i>', true],
  ['that field below a dialog', `<i id="area"><textarea id="target" class="own"></textarea></i>${dialog('')}`, false],
  ['a button of a dialog', `<i id="area"></i>${dialog('<button id="target"></button>')}`, false],
  ['the page, with a closed dialog', `<i id="area"></i><b id="target"></b>${dialog('', 'display: none')}`, true],
  ['the dialog that the area stands in', `${dialog('')}${dialog('<i id="area"></i><b id="target"></b>')}`, true],
] as const) {
  test(`a key from ${what} is ${isFor ? '' : 'not '}for the area`, () => {
    document.body.innerHTML = page
    const area = document.querySelector('#area')!
    let answer: boolean | undefined
    // Only a field with the class `own` counts as the area's own, and that exempts it from the
    // text field rule but not from a dialog above.
    const hear = (event: Event) => void (answer = isForArea(event, area, (field) => field.matches('.own')))
    // `once` matters because the window outlives the page content that is cleared after each test.
    window.addEventListener('keydown', hear, { once: true })
    document.querySelector('#target')!.dispatchEvent(new KeyboardEvent('keydown', { key: 'a', bubbles: true }))
    expect(answer).toBe(isFor)
  })
}

test('a list keeps the keys that choose, and nothing else', () => {
  document.body.innerHTML = '<input role="combobox" readonly>'
  const answers: boolean[] = []
  const hear = (event: Event) => void answers.push(isForArea(event, document.body))
  document.body.addEventListener('keydown', hear)
  // The area is the body and no dialog is open, so the field alone decides: the arrow and the
  // letter stay with the list, while Delete and Ctrl+Z go to the area.
  for (const init of [{ key: 'ArrowDown' }, { key: 'a' }, { key: 'Delete' }, { key: 'z', ctrlKey: true }])
    document.querySelector('input')!.dispatchEvent(new KeyboardEvent('keydown', { ...init, bubbles: true }))
  document.body.removeEventListener('keydown', hear)
  expect(answers).toEqual([false, false, true, true])
})

test('the wheel is for the area below the pointer alone', () => {
  document.body.innerHTML = '<i id="area"><b></b></i><u></u>'
  const area = document.querySelector('#area')!
  const answers: boolean[] = []
  const hear = (event: Event) => void answers.push(isOverArea(event, area))
  document.body.addEventListener('wheel', hear)
  for (const place of ['b', 'u'])
    document.querySelector(place)!.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
  document.body.removeEventListener('wheel', hear)
  expect(answers).toEqual([true, false])
})
