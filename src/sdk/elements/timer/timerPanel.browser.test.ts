import { afterEach, expect, test, vi } from 'vitest'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IWidgetService } from '../../kernel/ids/IWidgetService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { openTimer } from './openTimer'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => {
  vi.useRealTimers()
  stage.close()
})

const panel = () => document.querySelector('.orvu-timer')!

async function click(name: string) {
  const button = [...panel().querySelectorAll('button')].find((each) =>
    [each.ariaLabel, each.textContent].includes(name),
  )
  const { x, y, width, height } = button!.getBoundingClientRect()
  await pointer.click({ x: x + width / 2, y: y + height / 2 })
}

test('the time is set by the buttons around its digits, and the small panel stays small when it turns transparent', async () => {
  stage = await pointerStage('play', [{}])
  openTimer()
  await click('增加')
  expect(panel().textContent).toContain('1500:')

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await click('开始')
  vi.advanceTimersByTime(5000)
  vi.useRealTimers()
  await expect.poll(() => panel().clientWidth).toBe(532)
  await click('半透明')
  expect(panel().matches('[data-transparent]')).toBe(true)
  expect(panel().clientWidth).toBe(532)
})

test('the panel lies over the handles of what is selected, and stays in reach on a narrow slide', async () => {
  stage = await pointerStage('play', [{ x: 500, y: 200 }])
  const { get, elements } = stage
  get(IWidgetService).init()
  openTimer()
  get(ISelectionService).setSelectedElementIds([elements[0].id])
  await expect.poll(() => document.querySelector('[data-pos]')).toBeTruthy()
  const handle = document.querySelector('[data-pos]')!.getBoundingClientRect()
  expect(panel().contains(document.elementFromPoint(handle.x + 4, handle.y + 4))).toBe(true)

  await get(IStageService).addSlideAndGoto()
  get(ISlideService).setSize({ width: 300, height: 720 })
  await expect.poll(() => panel().getBoundingClientRect().x).toBeLessThan(get(ISlideService).getSlidePosition().x + 300)
})
