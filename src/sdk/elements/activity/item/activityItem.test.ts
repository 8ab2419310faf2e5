import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { testKernel } from '../../../testing/testKernel'
import { chemicalFormulaEditRequests } from '../../formula/formulaEditEvents'
import { ActivityComponent } from '../ActivityComponent'
import type { ActivityType } from '../kinds/activityKinds'
import { ActivityItemComponent } from './ActivityItemComponent'
import type { ActivityItemModel } from './ActivityItemModel'
import { setItemPicture } from './chooseItemPicture'

// What follows a selection is drawn once a frame, and there are none.
beforeEach(() => {
  vi.stubGlobal('requestAnimationFrame', () => 0)
  vi.stubGlobal('cancelAnimationFrame', () => {})
})
afterEach(() => vi.unstubAllGlobals())

/** Items on a slide with an activity, as they are once they have been shown. */
function slideWith(key: ActivityType, items: SaveRecord[], editMode: 'edit' | 'play' = 'edit') {
  const kernel = testKernel({ components: [ActivityComponent, ActivityItemComponent], config: { editMode } })
  kernel.get(ISlideService).addExtensions([{ _type: 'Activity', key }])
  const models = items.map((fields) => kernel.addElement({ _type: 'ActivityItem', ...fields }) as ActivityItemModel)
  models.forEach(({ ctrlElement }) => ctrlElement.initConfig())
  return { ...kernel, models, item: models[0] }
}

const container = { resourceType: 'Container', resourceId: 'Container' }
const material = { resourceType: 'Material', resourceId: 'Material1' }
const withLink = { ...material, hyperlink: 'https://a' }
const withFormula = { ...material, contents: [{ _type: 'MathFormula', mathML: '<math/>' }] }

for (const [what, key, items, labels] of [
  ['an item', 'Classify', [material], '添加超链接 本地图片 插入公式 插入化学方程式'],
  ['an item with a link', 'Classify', [withLink], '编辑超链接 取消超链接 本地图片 插入公式 插入化学方程式'],
  ['an item with a formula', 'TextMatch', [withFormula], '添加超链接 本地图片 删除公式 编辑公式 插入化学方程式'],
  ['several items', 'Classify', [material, material], '本地图片'],
  ['the text of a gap filling', 'GapFilling', [container], '添加超链接'],
  ['an option with a link', 'GroupCompetition', [withLink], '取消超链接 本地图片 插入公式 插入化学方程式'],
  ['a player', 'Judge', [material], ''],
] as const)
  test(`the menu of ${what}`, () => {
    const { models, item, get } = slideWith(key, [...items])
    get(ISelectionService).setSelectedElementIds(models.map(({ id }) => id))
    const { contextMenu } = item.ctrlElement.getContextMenuConfiguration()!
    expect(contextMenu.map(({ label }) => label).join(' ')).toBe(labels)
  })

test('beside other elements the menu locks those, and without an activity there is none', () => {
  const { item, get, addElement } = slideWith('Classify', [material])
  const shape = addElement()
  get(ISelectionService).setSelectedElementIds([item.id, shape.id])
  const menu = () => item.ctrlElement.getContextMenuConfiguration()?.contextMenu ?? []
  const shown = () => menu().filter(({ shouldShow }) => shouldShow?.() ?? true)
  expect(shown().map(({ label }) => label)).toEqual(['粘贴', '锁定'])
  void shown()[1].onClick!()
  expect([item, shape].map(({ ctrlElement }) => ctrlElement.getIsLocked())).toEqual([false, true])
  expect(shown().map(({ label }) => label)).toEqual(['粘贴', '解除锁定'])

  expect(slideWith('' as never, [material]).item.ctrlElement.getContextMenuConfiguration()).toBeUndefined()
})

for (const [what, key, fields, editMode, allowed] of [
  ['a material while editing', 'Classify', material, 'edit', 'move edit resize'],
  ['a material while playing', 'Classify', material, 'play', 'move edit'],
  ['a material of a gap filling', 'GapFilling', material, 'edit', 'move edit'],
  ['the text of a gap filling', 'GapFilling', container, 'edit', 'move resize'],
  ['a formula', 'Classify', withFormula, 'edit', 'move resize'],
  ['a slot while playing', 'TextMatch', container, 'play', 'edit'],
  ['a player', 'Choice', material, 'edit', ''],
] as const)
  test(`what can be done with ${what}`, () => {
    const { ctrlElement, data } = slideWith(key, [fields], editMode).item
    const can = { move: ctrlElement.canMove(), edit: ctrlElement.canEdit(), resize: data.get('ctrlPinch') }
    expect(
      Object.entries(can)
        .flatMap(([action, isAllowed]) => (isAllowed ? action : []))
        .join(' '),
    ).toBe(allowed)
  })

test('an item glides back, and stays where it arrives', () => {
  const { ctrlElement, data } = slideWith('Classify', [{ id: 'm1', x: 120, y: 40 }], 'play').item
  const prePosition = { x: 100, y: 50, offsetX: 20, offsetY: -10 }
  ctrlElement.executeCurrentAction({ type: 'resetPosition', id: 'm1', prePosition })
  expect(data.get('cssStyle')).toEqual({ transform: 'translate(-20px,10px)', transition: 'all 0.3s' })
  expect(data.get('x')).toBe(120)
  ctrlElement.afterTranslation()
  expect(data.getSome(['x', 'y', 'cssStyle'])).toEqual({ x: 100, y: 50, cssStyle: {} })

  ctrlElement.resetPosition()
  expect(data.getSome(['x', 'y'])).toEqual({ x: 120, y: 40 })
})

test('an eaten item is hidden at once and locked when it has gone', () => {
  const { ctrlElement, data } = slideWith('Classify', [{ id: 'm1' }], 'play').item
  ctrlElement.executeCurrentAction({ type: 'eatUp', id: 'm1' })
  expect(data.getSome(['isElementShow', 'hide', 'isLocked'])).toEqual({
    isElementShow: false,
    hide: true,
    isLocked: false,
  })
  ctrlElement.afterTranslation()
  expect(data.get('isLocked')).toBe(true)
})

test('what waits for the end of an animation runs once, and not when the animation starts over', () => {
  const { ctrlElement } = slideWith('Classify', [{ id: 'm1' }], 'play').item
  const [first, second] = [vi.fn(), vi.fn()]
  const sayNo = (afterAnimationEnd: () => void) =>
    ctrlElement.executeCurrentAction({ type: 'sayNo', id: 'm1', afterAnimationEnd })
  sayNo(first)
  sayNo(second)
  for (let end = 0; end < 2; end++) ctrlElement.afterAnimation({ animationName: 'sayNo', target: null })
  expect(first).not.toHaveBeenCalled()
  expect(second).toHaveBeenCalledOnce()
})

test('a chemical formula takes the place of the math formula, in one undo step', () => {
  const { item, get } = slideWith('Classify', [{ ...withFormula, text: { _type: 'RichText', textLines: [] } }])
  const editor = chemicalFormulaEditRequests.onEdit(({ mathML, onFinish }) => onFinish(`${mathML}<math>H2O</math>`))
  item.ctrlElement.openChemicalFormula()
  editor.dispose()
  expect(item.data.get('contents')).toMatchObject([{ _type: 'ChemicalFormula', mathML: '<math>H2O</math>' }])
  get(IHistoryService).undo()
  expect(item.data.get('contents')).toEqual(withFormula.contents)
})

test('a picture of the user becomes the background of all chosen items at once', async () => {
  const { models, get } = slideWith('GroupCompetition', [{ activityId: 'a1' }, {}])
  await setItemPicture(models, new File(['picture'], 'cat.png'))
  for (const { data } of models) {
    expect(data.get('background')).toMatchObject({
      _type: 'ImageBrush',
      source: { url: expect.stringMatching(/^blob:/) },
    })
    expect(data.get('activityId')).toBe('')
  }
  get(IHistoryService).undo()
  expect(models.map(({ data }) => data.get('background'))).toEqual([undefined, undefined])
})
