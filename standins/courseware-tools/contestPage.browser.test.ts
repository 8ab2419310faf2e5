/*
 * Plays one question of the choice game in a real iframe. The test window is the page's parent: it
 * posts the content, presses buttons on both sides and reads the scores from the footers.
 */
import { afterEach, expect, test } from 'vitest'
import { contestPage } from './contestPage'

const frame = document.createElement('iframe')
afterEach(() => frame.remove())

const row = (...values: string[]) => ({ cells: values.map((val) => ({ val })) })
/**
 * Cells 0 to 3 are options and cell 4 is the question. The '1' marks the first option as right,
 * empty options get no button, and empty formulas leave the plain cells in use.
 */
const choice = {
  tables: {
    '688d16fc-36c8-4781-b4f4-eff629790713': { data: [row('四个', '三个', '', '', '一年有几个季节？')] },
    'b5478cb4-2fc5-4923-97e7-d7cff2f4d4af': { data: [row('1', '0', '0', '0')] },
    '391e62c5-3b61-4b56-b2cf-2c363811e5fd': { data: [row('', '', '', '', '')] },
  },
  variables: {
    '33b8a89b-efdc-4e3f-b6d1-0cb6cfcb4c01': { val: '趣味选择' },
    '713cccac-2cad-4b87-8f19-c2facee863be': { val: 10 },
  },
}

test('both sides answer by pressing, also at once, and nothing counts after the right answer', async () => {
  frame.srcdoc = contestPage('d65844ca6cbd47a49a460c5378cce9aa')!
  // Set before the frame is attached. Content posted before the page's script listens would be
  // lost.
  const loaded = new Promise((resolve) => (frame.onload = resolve))
  document.body.append(frame)
  await loaded
  const page = frame.contentDocument!
  const buttons = () => [...page.querySelectorAll('button')]
  const find = (text: string, side = 0) => buttons().filter(({ textContent }) => textContent === text)[side]
  // A finger that stays down: no click follows.
  const press = (button: HTMLElement) => button.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  const scores = () =>
    [...page.querySelectorAll('footer')].map(({ textContent }) => /\d+(?= 分)/.exec(textContent)?.[0])

  frame.contentWindow!.postMessage({ transfer: choice }, '*')
  await expect.poll(() => find('开始')).toBeTruthy()
  find('开始').click()
  // Taken before the other side's press, which disables it.
  const late = find('四个', 0)
  press(find('四个', 1))
  press(late)
  expect(scores()).toEqual(['0', '1'])
  await expect.poll(() => page.querySelector('main')!.textContent).toContain('蓝队获胜！')
})
