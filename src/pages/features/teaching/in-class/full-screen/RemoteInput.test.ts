import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RemoteInput, type RemoteInputMessage } from './RemoteInput'
import { cellSize, fitPicture } from './screenPlaces'

let sent: RemoteInputMessage[]
let input: RemoteInput

beforeEach(() => {
  vi.useFakeTimers()
  sent = []
  const picture = { position: { x: 100, y: 50 }, width: 1600, height: 900 }
  input = new RemoteInput(
    'dev-1',
    (message) => void sent.push(message),
    () => picture,
  )
  input.activate()
})
afterEach(() => void vi.useRealTimers())

const at = (clientX: number, clientY: number, button = 0) => ({ clientX, clientY, button })
const mouse = () => sent.map(({ mouseEvent }) => mouseEvent)
const keys = () => Object.values(sent.at(-1)!.keyboardEvent).map(({ key }) => key)
const press = (key: string, repeat = false) => input.keyDown({ key, keyCode: key.charCodeAt(0), repeat })

test('a press on the picture ends over there too, wherever the button is let go', () => {
  input.press(at(100, 50))
  input.release(at(1700, 2000))
  input.press(at(99, 50))
  input.release(at(99, 50))
  input.press(at(900, 500, 4))
  expect(mouse()).toEqual([
    { left: true, x: 0, y: 0 },
    { left: false, x: 1, y: 1 },
  ])
  expect(sent[0].students).toEqual([{ teachingDeviceUid: 'dev-1' }])
})

test('moves and turns of the wheel go out ten times a second, in order with the buttons', () => {
  for (const x of [100, 200, 500]) input.move(at(x, 50))
  expect(mouse()).toEqual([{ x: 0, y: 0 }])
  vi.advanceTimersByTime(100)
  input.turn({ ...at(500, 50), deltaY: 120 })
  input.press(at(500, 50, 2))
  expect(mouse().slice(1)).toEqual([{ x: 0.25, y: 0 }, { wheel: -120 }, { right: true, x: 0.25, y: 0 }])
})

test('six keys are held at most, and a held Shift takes one place', () => {
  press('a')
  expect(sent).toEqual([]) // The pointer has not been on the picture.
  input.move(at(500, 500))
  press('Shift')
  press('Shift', true)
  for (const key of 'abcdef') press(key)
  expect([keys(), sent.length]).toEqual([['Shift', 'a', 'b', 'c', 'd', 'e'], 7])
  input.keyUp({ key: 'c', keyCode: 'c'.charCodeAt(0) })
  expect([keys(), sent.at(-1)!.mouseEvent]).toEqual([['Shift', 'a', 'b', 'd', 'e'], undefined])
})

test('a window that loses the focus lets go of everything', () => {
  input.press(at(500, 500))
  press('a')
  input.deactivate()
  expect(sent.at(-1)).toMatchObject({ mouseEvent: {}, keyboardEvent: {} })
  input.release(at(500, 500))
  input.move(at(600, 500))
  expect(sent).toHaveLength(3)
})

test('pictures and cells fill the screen', () => {
  expect([fitPicture({ width: 1600, height: 1000 }), fitPicture({ width: 2000, height: 1000 })]).toEqual([
    { width: 1600, height: 900, position: { x: 0, y: 50 } },
    { width: 1778, height: 1000, position: { x: 111, y: 0 } },
  ])
  const display = { width: 1920, height: 1080 }
  expect([cellSize(1, display), cellSize(3, display)]).toEqual([display, { width: 925, height: 505 }])
})
