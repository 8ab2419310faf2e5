import type { GlobalVars } from '@shared/exposed'
import { WindowKey } from '@shared/window-keys'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find, press } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { getLinuxBoardController } from '../controller'
import BoardWindow from './BoardWindow'

const page = globalThis as { GLOBAL_VARS?: Partial<GlobalVars> }
let ownWindow: ReturnType<typeof openTestWindow>
beforeEach(async () => {
  page.GLOBAL_VARS = { platform: 'linux' }
  ownWindow = openTestWindow({ cKey: WindowKey.vxBlackBoard })
  await getLinuxBoardController().open('blackboard')
})
afterEach(async () => {
  await getLinuxBoardController().close()
  ownWindow.close()
})

const strokes = () => getLinuxBoardController().getCurrentPaintInstance()?.getObjects()
const shownCanvas = () => document.querySelector('div:not([hidden]) > div > .canvas-container .upper-canvas')!

function send(target: Element | Window, type: string, x: number, y: number) {
  const place = { clientX: x, clientY: y, bubbles: true, isPrimary: true, pointerId: 1 }
  target.dispatchEvent(new PointerEvent(type, place))
}
function write(y: number) {
  send(shownCanvas(), 'pointerdown', 100, y)
  send(shownCanvas(), 'pointermove', 300, y)
  send(shownCanvas(), 'pointerup', 300, y)
}

test('strokes stay on their page, and a board that was closed starts anew', async () => {
  const { host } = draw(<BoardWindow />)
  await expect.poll(strokes).toEqual([])
  for (const y of [100, 150, 200]) write(y)
  click('撤销')
  expect(strokes()).toHaveLength(2)

  click('加页')
  await expect.poll(strokes).toEqual([])
  expect(host.textContent).toContain('2\u00a0/\u00a02')
  click('上一页')
  expect(strokes()).toHaveLength(2)

  await getLinuxBoardController().close()
  await getLinuxBoardController().open('blackboard')
  await expect.poll(() => host.textContent).toContain('1\u00a0/\u00a01')
  await expect.poll(strokes).toEqual([])
})

test('the board stays until the stroke that is being drawn has ended', async () => {
  draw(<BoardWindow />)
  await expect.poll(strokes).toEqual([])
  const hides = () => ownWindow.commands.filter(([name]) => name === 'hide').length
  const mouse = (type: 'mousePressed' | 'mouseReleased') =>
    cdp().send('Input.dispatchMouseEvent', { type, x: 200, y: 200, button: 'left', clickCount: 1 })
  await mouse('mousePressed')
  press('Escape')
  expect(hides()).toBe(0)
  await mouse('mouseReleased')
  await expect.poll(hides).toBe(1)
  press('Escape')
  expect(hides()).toBe(2)
})

test('a page that is visited again draws with the tool that the toolbar shows', async () => {
  draw(<BoardWindow />)
  await expect.poll(strokes).toEqual([])
  click('加页')
  click('橡皮')
  click('上一页')
  const brush = () => getLinuxBoardController().getCurrentPaintInstance()?.getDrawingBrush()?.mode
  await expect.poll(brush).toBe('Erase')
})

test('a tool is taken with the first click and opens its menu with the next', async () => {
  const { host } = draw(<BoardWindow />)
  const menuAfter = (tool: string) => {
    click(tool)
    return GlobalStore.get().getCurrentBoardConfig()!.showMenu
  }
  expect([1, 2, 3].map(() => menuAfter('橡皮'))).toEqual([false, true, false])
  expect([1, 2].map(() => menuAfter('笔'))).toEqual([false, true])
  await expect.poll(() => find('蓝色')).toBeTruthy()
  expect(host.textContent).not.toContain('书写识别')
  click('蓝色')
  expect(GlobalStore.get().getCurrentBoardConfig()).toMatchObject({ penColor: '#006EE6', showMenu: true })
  click(shownCanvas())
  expect(GlobalStore.get().getCurrentBoardConfig()?.showMenu).toBe(false)
})

for (const [end, slide, left] of [
  ['before its end keeps the drawing', 69, 1],
  ['to its end clears the page, also when it is released elsewhere', 400, 0],
] as const)
  test(`a slide ${end}`, async () => {
    const { host } = draw(<BoardWindow />)
    await expect.poll(strokes).toEqual([])
    write(100)
    click('橡皮')
    click('橡皮')
    await expect.poll(() => host.textContent).toContain('滑动清屏')
    const handle = [...host.querySelectorAll('span')].at(-1)!
    send(handle, 'pointerdown', 0, 0)
    send(shownCanvas(), 'pointermove', slide, 0)
    send(shownCanvas(), 'pointerup', slide, 0)
    expect(strokes()).toHaveLength(left)
  })

test('a board has ten pages at most', async () => {
  draw(<BoardWindow />)
  for (let page = 2; page <= 12; page++) click('加页')
  await expect.poll(() => (find('下一页') as HTMLButtonElement).disabled).toBe(true)
  click('上一页')
  expect(GlobalStore.get().getCurrentBoardConfig()?.pager).toEqual({ page: 9, total: 10 })
})
