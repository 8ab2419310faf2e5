import { beforeEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { ElementModel } from '../../model/ElementModel'
import { testKernel } from '../../testing/testKernel'
import { recordStep } from '../history/recordStep'

let kernel: ReturnType<typeof testKernel>
let groups: IGroupService
let elements: IElementService
let slide: ISlideService

beforeEach(() => {
  kernel = testKernel()
  groups = kernel.get(IGroupService)
  elements = kernel.get(IElementService)
  slide = kernel.get(ISlideService)
})

const selected = () => kernel.get(ISelectionService).getSelectedElementIds()
const add = (...fields: SaveRecord[]) => fields.map((each) => kernel.addElement(each))
const ids = (models: ElementModel[]) => models.map(({ id }) => id)

function groupOf(...models: ElementModel[]) {
  groups.group(ids(models))
  return selected()[0]
}

/** To a tenth, which nobody sees. */
const centers = (models: ElementModel[]) =>
  models.map(({ id }) => {
    const { x, y } = elements.getRotationCenter(id)
    return [x, y].map((value) => Math.round(value * 10) / 10)
  })

test('members stay in place through grouping, turning and ungrouping, and come to the top', () => {
  const members = add({ x: 10, y: 20 }, { x: 300, y: 40, rotation: 30 }, { x: 100, y: 200, width: 50 })
  const [other] = add({ x: 500 })
  const before = centers(members)
  const groupId = groupOf(members[2], members[0], members[1])
  expect(slide.getElementIds()).toEqual([other.id, groupId])
  expect(groups.getGroupedElementIds(groupId)).toEqual(ids(members))
  expect(centers(members)).toEqual(before)

  elements.updateRotation(groupId, 90)
  const turned = centers(members)
  expect(turned).not.toEqual(before)
  groups.unGroup(groupId)
  expect(centers(members)).toEqual(turned)
  expect(members[1].data.get('rotation')).toBe(120)
  expect([slide.getElementIds(), selected()]).toEqual([ids([other, ...members]), ids(members)])
})

test('grouping is one step to undo', () => {
  const members = add({ x: 10 }, { x: 300 })
  recordStep(() => groups.group(ids(members)))
  kernel.get(IHistoryService).undo()
  expect(slide.getElementIds()).toEqual(ids(members))
  expect(members[1].data.get('x')).toBe(300)
})

test('a member deleted from a group of three leaves the others in place, the next one dissolves the group', () => {
  const members = add({ x: 0 }, { x: 200, y: 100 }, { x: 600, y: 300 })
  const [outsider] = add({ x: 900 })
  const inner = groupOf(...members)
  const outer = groupOf(kernel.get(IElementService).getElementsByIds([inner])[0], outsider)
  elements.updateRotation(outer, 45)
  const before = centers(members)

  slide.deleteElements([members[2].id])
  expect(centers(members.slice(0, 2))).toEqual(before.slice(0, 2))
  expect(elements.getPositionInfo(inner)).toMatchObject({ width: 300, height: 200 })

  slide.deleteElements([members[1].id])
  expect(centers([members[0]])).toEqual([before[0]])
  expect(groups.getGroupPath(members[0].id)).toEqual(['slide-1', outer, members[0].id])
  slide.deleteElements([members[0].id, outsider.id])
  expect(slide.getElementIds()).toEqual([])
})

test('the topmost member under a point is found, on every level and in turned groups', () => {
  const members = add({ x: 0 }, { x: 50 }, { x: 400, y: 400 })
  const inner = groupOf(members[0], members[1])
  const outer = groupOf(elements.getElementsByIds([inner])[0], members[2])
  const at = (x: number, y: number) => groups.getTargetElementInGroup(outer, { x, y })
  expect([at(75, 50), at(25, 50), at(450, 450), at(450, 50)]).toEqual([
    ...ids([members[1], members[0], members[2]]),
    undefined,
  ])
  elements.updateRotation(outer, 90)
  expect([at(450, 25), at(450, 450)]).toEqual([members[0].id, undefined])
})

for (const [name, fields, expected] of [
  ['two plain elements', {}, true],
  ['one of them locked', { isLocked: true }, false],
  ['one of a type that stays alone', { canGroup: false }, false],
] as const)
  test(`grouping is offered for ${name}: ${expected}`, () => {
    expect(groups.canGroup(ids(add({}, fields)))).toBe(expected)
  })

test('neither a single element, nor members, nor a locked group can be grouped or ungrouped', () => {
  const members = add({}, {}, {})
  expect(groups.canGroup([members[0].id])).toBe(false)
  const groupId = groupOf(members[0], members[1])
  expect(groups.canGroup([members[0].id, members[2].id])).toBe(false)
  elements.setIsLocked(groupId, true)
  expect(elements.getIsLocked(members[0].id)).toBe(true)
  groups.unGroup(groupId)
  expect(groups.isGrouped(members[0].id)).toBe(true)
})
