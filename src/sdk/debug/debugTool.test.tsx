import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { UtilSlotView } from '../core/stage/UtilSlotView'
import { orvuDepsContainer } from '../kernel/di/container'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IDebugToolService } from '../kernel/ids/IDebugToolService'
import { ILogService, LoggerName, LogLevel } from '../kernel/ids/ILogService'
import { IStageService } from '../kernel/ids/IStageService'
import { IThumbnailsService } from '../kernel/ids/IThumbnailsService'
import { missingServices } from '../testing/missingServices'
import { testKernel } from '../testing/testKernel'
import { DebugToolService } from './DebugToolService'
import type { LoggerDebugTool } from './LoggerDebugTool'

const { stopPropagation } = Event.prototype
const page = window as { ORVU_DEBUG?: { logger: LoggerDebugTool; stageService: IStageService } }
afterEach(() => {
  Event.prototype.stopPropagation = stopPropagation
  delete page.ORVU_DEBUG
})

function startDebugTool(debug: boolean) {
  const clipboard = { copyElements: vi.fn(), cutElements: vi.fn() }
  const files = [{ path: 'Slides\\Slide_0.xml', url: 'http://files.test/first' }]
  const { get } = testKernel({
    doubles: [
      ...missingServices,
      [IClipboardProvider, clipboard],
      [IThumbnailsService, {}],
      [ICoursewareService, { getCoursewareDetail: () => ({ files }) }],
    ],
  })
  orvuDepsContainer.rebind(IDebugToolService).to(DebugToolService)
  get(IDebugToolService).init({ debug })
  return { get, clipboard, slots: get(IStageService).ctrlStage.getSlots() }
}

test('the console reaches the services and every logger, and nothing shows without the debug option', () => {
  const { get, slots } = startDebugTool(false)
  const { logger, stageService } = page.ORVU_DEBUG!
  logger.setLevel(LogLevel.SILENT, undefined, false)
  const logs = get(ILogService)
  expect(new Set([logs, ...Object.values(logs.getLoggers())].map((each) => each.getLevel()))).toEqual(new Set([5]))
  expect([stageService, slots, Event.prototype.stopPropagation]).toEqual([get(IStageService), [], stopPropagation])
})

test('the bar cuts and copies in turn, opens the slide’s file, and keeps presses from the stage', () => {
  const { get, clipboard, slots } = startDebugTool(true)
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const pressed = vi.fn()
  const warn = vi.spyOn(get(ILogService).getLogger(LoggerName.DEBUG_TOOL), 'warn')
  const stage = document.createElement('div')
  stage.addEventListener('mousedown', pressed)
  const root = createRoot(stage)
  flushSync(() => root.render(<UtilSlotView data={slots[0]} />))
  const press = (text: string) => {
    const button = [...stage.querySelectorAll('button')].find(({ textContent }) => textContent === text)!
    button.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }))
    button.click()
  }

  press('复制/剪切')
  expect([clipboard.cutElements, clipboard.copyElements].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  press('复制/剪切')
  expect([clipboard.cutElements, clipboard.copyElements].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
  press('打开当前页原始XML')
  expect(open).toHaveBeenCalledWith('http://files.test/first', '_blank', 'noopener')
  press('设置垂直居中')
  expect(pressed).not.toHaveBeenCalled()
  expect(warn.mock.calls[0]).toEqual([
    expect.stringMatching(/^\[.+\]: 事件 mousedown 被阻止了冒泡, $/),
    stage.firstChild,
  ])
  root.unmount()
  open.mockRestore()
})
