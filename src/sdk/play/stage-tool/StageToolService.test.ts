import { expect, test } from 'vitest'
import { IStageToolService, type StageToolConfig } from '../../kernel/ids/IStageToolService'
import { missingServices } from '../../testing/missingServices'
import { testKernel } from '../../testing/testKernel'

function stageTools(stageTool: StageToolConfig = {}) {
  const { get } = testKernel({
    doubles: missingServices,
    config: { editMode: 'play', options: { userInterface: { kernel: { stage: { stageTool } } } } },
  })
  const service = get(IStageToolService)
  return { service, slots: () => service.getProps().config.custom!.pc! }
}

test('what the host wants counts again after every change by others', () => {
  const { service, slots } = stageTools({ custom: { pc: { slideToolSlot: { show: false } } } })
  service.updateStageToolConfig({ custom: { pc: { slideToolSlot: { show: true } } } })
  expect(slots().slideToolSlot!.show).toBe(true)
  service.mergeSlotItems('teachToolSlot', { INNER_SELECTOR: { priority: 5 }, EXTRA: { id: 'extra' } })
  expect(slots().slideToolSlot!.show).toBe(false)
  expect(slots().teachToolSlot!.slotItems).toMatchObject({
    INNER_SELECTOR: { id: 'INNER_SELECTOR', activable: true, priority: 5 },
    EXTRA: { id: 'extra' },
  })
})

test('a hidden slot stays hidden', () => {
  const { service, slots } = stageTools()
  service.setStageToolSlotsVisibility({ operateToolSlot: false })
  service.updateStageToolConfig({ theme: 'concise' })
  expect(slots().operateToolSlot!.show).toBe(false)
  expect(service.getProps().config.custom!.mobile!.operateToolSlot!.show).toBe(false)
})

test('tools are hidden by their id', () => {
  const { service, slots } = stageTools()
  service.mergeSlotItems('teachToolSlot', { INNER_PEN: { id: 'pen' } })
  service.setSlotItemVisibility('pen', false)
  expect(slots().teachToolSlot!.slotItems!.INNER_PEN.show).toBe(false)
  expect(() => service.setSlotItemVisibility('INNER_PEN', false)).toThrow('id为INNER_PEN 的slotItem不存在')
  expect(() => service.setSlotItemVisibility('pen', 'no' as never)).toThrow('参数不合法 id:pen show: no')
})
