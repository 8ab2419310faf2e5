import { shuffle } from 'lodash-es'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ActivityItemModel } from '../item/ActivityItemModel'
import { ActivityItemKind } from '../kinds/activityKinds'

/** In the order of the slide. */
export function itemsOfSlide(slideId: string): ActivityItemModel[] {
  const { slideService, modelService } = serviceAccessor
  return slideService
    .getElementIds(slideId)
    .map((id) => modelService.getModelSync(id))
    .filter((model) => model instanceof ActivityItemModel)
}

/** By the stored ids, as configurations name the items. Leaves out those that aren't on the slide. */
export function findItems(ids: readonly (string | undefined)[], slideId: string): ActivityItemModel[] {
  const items = new Map(itemsOfSlide(slideId).map((item) => [storedIdOf(item), item]))
  return ids.flatMap((id) => items.get(id ?? '') ?? [])
}

export const findItem = (id: string | undefined, slideId: string): ActivityItemModel | undefined =>
  findItems([id], slideId)[0]

export const storedIdOf = ({ data }: ActivityItemModel): string => data.get('id')

export const isContainer = ({ data }: ActivityItemModel) =>
  ActivityItemKind[data.get('resourceType') ?? ''] === 'Container'

export const textOf = (item?: ActivityItemModel): string => item?.data.getIn('text')?.text?.trim() ?? ''

/** Materials with the same words can't be told apart, so each is as good as the other. */
export function isSameAnswer(one: ActivityItemModel, other?: ActivityItemModel): boolean {
  return one === other || (textOf(one) !== '' && textOf(one) === textOf(other))
}

/** Where the item is drawn, also while it is being dragged. */
export function drawnBoxOf({ data, ctrlElement }: ActivityItemModel): Rect {
  const { x, y, width, height } = data.getSome(['x', 'y', 'width', 'height'])
  const offset = ctrlElement.getMovingElementOffset()
  return { x: x + offset.x, y: y + offset.y, width, height }
}

/** The size of what two boxes share: negative when they are apart, 0 when they touch. */
export function overlapOf(one: Rect, other: Rect) {
  return {
    width: Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x),
    height: Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y),
  }
}

/** Whether somebody can take the item again: not when it lies beside the stage, or under the player's tools. */
export function isInReach(item: ActivityItemModel): boolean {
  const { x, y, width, height } = drawnBoxOf(item)
  const middle = serviceAccessor.slideService.getPointInPage({ x: x + width / 2, y: y + height / 2 })
  return Boolean(document.elementFromPoint(middle.x, middle.y)?.closest('.orvu-slide-layer'))
}

/** Takes what is on its way to where it is going. */
export function settleItems(slideId: string) {
  const items = itemsOfSlide(slideId)
  // A container that refuses a material sends it back when it has done so.
  for (const { ctrlElement } of items) ctrlElement.endAnimation()
  for (const { ctrlElement } of items) ctrlElement.endGlide()
}

/** Deals the materials anew: they change places at random, and look as they did at first. */
export function dealMaterials(materials: readonly ActivityItemModel[]) {
  const places = materials.map(({ data }) => data.getSome(['initX', 'initY']))
  shuffle(materials).forEach(({ data, ctrlElement }, index) => {
    const { initX, initY } = places[index]
    ctrlElement.setPosition(initX ?? data.get('x'), initY ?? data.get('y'))
    ctrlElement.initPosition()
    ctrlElement.setClass('')
    // One that glides would go on to where it was going.
    ctrlElement.setCssStyle({})
  })
}
