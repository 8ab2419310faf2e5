import { beforeEach, expect, test } from 'vitest'
import { Default } from '../../core/registry/DefaultElement'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { EWidgetType } from '../../kernel/constants/EWidgetType'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { testKernel } from '../../testing/testKernel'

let kernel: ReturnType<typeof testKernel>
let elements: IElementService

beforeEach(() => {
  const slow = { ...Default, type: 'Slow', dataOperator: { transformCopyData: async (data: SaveRecord) => data } }
  kernel = testKernel({ components: [slow] })
  elements = kernel.get(IElementService)
})

function addGroup(...members: SaveRecord[]) {
  const ids = members.map((fields) => kernel.addElement(fields).id)
  kernel.get(IGroupService).group(ids)
  return { ids, groupId: kernel.get(ISelectionService).getSelectedElementIds()[0] }
}

const boxOf = (id: string) => {
  const { x, y, width, height } = elements.getPositionInfo(id)
  return [x, y, width, height]
}

test('the members of a group are resized with it, those of inner groups too', () => {
  const inner = addGroup({ x: 0, y: 0 }, { x: 100, y: 100 })
  const corner = kernel.addElement({ x: 300, y: 300 })
  kernel.get(IGroupService).group([inner.groupId, corner.id])
  const [groupId] = kernel.get(ISelectionService).getSelectedElementIds()
  const heard: string[] = []
  elements.onBeforeElementResize(({ id }) => heard.push(`before ${id}`))
  elements.onElementResize(({ id }) => heard.push(`after ${id}`))

  elements.updateSize(groupId, { width: 800, height: 200 })
  expect([groupId, inner.groupId, ...inner.ids, corner.id].map(boxOf)).toEqual([
    [0, 0, 800, 200],
    [0, 0, 400, 100],
    [0, 0, 200, 50],
    [200, 50, 200, 50],
    [600, 150, 200, 50],
  ])
  const leaves = [...inner.ids, corner.id]
  expect(heard).toEqual(
    [groupId, ...leaves].map((id) => `before ${id}`).concat([...leaves, groupId].map((id) => `after ${id}`)),
  )
})

test('a group as flat as a line can be resized', () => {
  const { ids, groupId } = addGroup({ x: 0, height: 0 }, { x: 300, height: 0 })
  elements.updateSize(groupId, { width: 200, height: 10 })
  expect(ids.map(boxOf)).toEqual([
    [0, 0, 50, 0],
    [150, 0, 50, 0],
  ])
})

test('the group of a resized member follows it', () => {
  const { ids, groupId } = addGroup({ x: 0 }, { x: 200 })
  elements.updateSize(ids[1], { width: 300, height: 100 })
  expect(boxOf(groupId)).toEqual([0, 0, 500, 100])
})

test('a group may do what all its members may', () => {
  const { groupId } = addGroup({ ctrlRotate: true, widgetType: EWidgetType.LINE }, { ctrlRotate: false })
  expect(elements.getWidgetBehavior(groupId)).toMatchObject({
    ctrlRotate: false,
    ctrlDelete: true,
    widgetType: EWidgetType.NORMAL,
  })
})

test('the box around elements is known by its size when there are none', () => {
  const ids = [
    { x: 0, y: 0, width: 10, height: 10 },
    { x: 20, y: 5, width: 10, height: 10 },
  ].map((fields) => kernel.addElement(fields).id)
  expect(elements.getElementsBoundingClientRect(ids)).toEqual({ x: 0, y: 0, width: 30, height: 15 })
  expect(elements.getElementsBoundingClientRect([])).toEqual({ x: 9999, y: 9999, width: 0, height: 0 })
})

test('a clone lies on top, is selected and can not be cloned itself', async () => {
  const animations = [{ id: 'appears', type: 'FadeIn' }]
  const original = kernel.addElement({ _type: 'Slow', x: 5, canClone: true, animations })
  const [clone] = await elements.cloneElements([original])
  expect(clone.data.getSome(['x', 'canClone'])).toEqual({ x: 5, canClone: false })
  expect(clone.data.get('id')).not.toBe(original.data.get('id'))
  expect(clone.data.get('animations')).toEqual([{ id: expect.not.stringMatching('appears'), type: 'FadeIn' }])
  expect(kernel.get(ISlideService).getElementIds()).toEqual([original.id, clone.id])
  expect(kernel.get(ISelectionService).getSelectedElementIds()).toEqual([clone.id])
})

test('pasted data without a proper place or size gets one', async () => {
  const pasted = await elements.getElementPastedData({ _type: 'Shape', x: 'left', width: -20 })
  expect(pasted).toMatchObject({ x: 0, y: 0, width: 20, height: 1 })
})
