/*
 * Runs the sorting game on the items of one slide. While a material is moved, the container under
 * its middle is remembered and zoomed; letting go then uses that container and doesn't search
 * again, so `hover` has to come before `drop`. What has been eaten is kept in the activity's
 * `match`, not in the engine, so a new engine can go on with a game begun by another. Once each
 * material is in `match`, the answers are shown until `reset`.
 */
import type { Point } from '../../../../kernel/base/PositionInfo'
import { centerOf } from '../../../../kernel/utils/rectangles'
import type { ActivityModel } from '../../ActivityModel'
import type { ActivityItemModel } from '../../item/ActivityItemModel'
import type { Classify, ClassifyConfig } from '../../records/activityRecords'
import type { SlideGame } from '../SlideGame'
import { dealMaterials, drawnBoxOf, findItems, isContainer, storedIdOf } from '../slideItems'
import { playActivitySound } from '../sounds/activitySounds'

const victoryDelayMs = 200

/** Materials are dropped on their categories, which eat them. */
export class ClassifyEngine implements SlideGame {
  /** The container that a material is held over. */
  private hovered?: ActivityItemModel

  constructor(
    private readonly activity: ActivityModel,
    private readonly slideId: string,
  ) {}

  get categories(): readonly Classify[] {
    return (this.activity.data.getIn('config') as ClassifyConfig | undefined)?.classifies ?? []
  }

  private get materials(): ActivityItemModel[] {
    return findItems(
      this.categories.flatMap(({ items }) => items.map(({ id }) => id)),
      this.slideId,
    )
  }

  private get containers(): ActivityItemModel[] {
    return findItems(
      this.categories.map(({ id }) => id),
      this.slideId,
    )
  }

  end() {
    this.setHovered()
  }

  /**
   * Containers may be moved as well, but they are never held over one another.
   */
  hover(item: ActivityItemModel) {
    if (!isContainer(item)) this.setHovered(this.containerUnder(item))
  }

  private setHovered(container?: ActivityItemModel) {
    // Called for every move, so the animation must not start again while the container stays the
    // same.
    if (container === this.hovered) return
    if (this.hovered) act(this.hovered, 'zoomOut')
    if (container) act(container, 'zoomIn')
    this.hovered = container
  }

  /** The last one of the configuration where several lie under the middle of the material. */
  private containerUnder(material: ActivityItemModel): ActivityItemModel | undefined {
    // Items that the configuration doesn't name leave the containers unmoved.
    if (!this.materials.includes(material)) return undefined
    const { x, y } = centerOf(drawnBoxOf(material))
    return this.containers.findLast((container) => {
      const box = drawnBoxOf(container)
      return x > box.x && x < box.x + box.width && y > box.y && y < box.y + box.height
    })
  }

  drop(material: ActivityItemModel, from: Point): boolean {
    const container = this.hovered
    if (!container || isContainer(material)) return false
    // Not by `setHovered`, which would zoom out at once: `eat` does that itself, and `refuse`
    // plays another animation in its place.
    this.hovered = undefined
    const category = this.categories.find(({ id }) => id === storedIdOf(container))
    if (category?.items.some(({ id }) => id === storedIdOf(material))) this.eat(container, material)
    else this.refuse(container, material, from)
    // True for a refused material too, as `refuse` sees to its way back and the caller must not
    // move it.
    return true
  }

  private eat(container: ActivityItemModel, material: ActivityItemModel) {
    const { data } = this.activity
    playActivitySound(this.activity, 'dragIn')
    act(container, 'zoomOut')
    act(material, 'eatUp')
    // The link would still be shown.
    const hyperlink = material.data.getIn('hyperlink')
    material.data.set('hyperlink', undefined)
    // The link is kept for `reset`. A material without one gets its entry all the same, since the
    // next line looks only for the key.
    data.set('match', { ...data.getIn('match'), [storedIdOf(material)]: { hyperlink } })
    if (this.materials.every((each) => storedIdOf(each) in data.getIn('match'))) this.finish()
  }

  private refuse(container: ActivityItemModel, material: ActivityItemModel, from: Point) {
    playActivitySound(this.activity, 'dragLeave')
    const { x, y } = drawnBoxOf(material)
    // One taken at 400, 500 and drawn at 10, 10 gets the offsets -390 and -490.
    const prePosition = { ...from, offsetX: x - from.x, offsetY: y - from.y }
    container.ctrlElement.executeCurrentAction({
      type: 'sayNo',
      id: storedIdOf(container),
      // The material waits where it was let go until the container has finished.
      afterAnimationEnd() {
        material.ctrlElement.executeCurrentAction({ type: 'resetPosition', id: storedIdOf(material), prePosition })
        container.ctrlElement.setClass('')
      },
    })
  }

  private finish() {
    // Eaten materials have to be visible again, as the answers may draw the elements themselves.
    for (const item of [...this.containers, ...this.materials]) {
      item.ctrlElement.setClass('')
      show(item)
    }
    this.activity.data.set('answerBoxVisibility', true)
    this.activity.data.set('status', 'FINISH')
    setTimeout(() => playActivitySound(this.activity, 'allTrue'), victoryDelayMs)
  }

  reset({ isSilent = false } = {}) {
    const { activity, materials, containers } = this
    if (!isSilent) playActivitySound(activity, 'reset')
    // Read before `match` is emptied below, or the links would be lost.
    const eaten = activity.data.getIn('match')
    for (const material of materials) {
      const { hyperlink } = eaten[storedIdOf(material)] ?? {}
      if (hyperlink) material.data.set('hyperlink', hyperlink)
      material.ctrlElement.setIsLocked(false)
      show(material)
    }
    dealMaterials(materials)
    for (const { ctrlElement } of containers) ctrlElement.resetPosition()
    // Either of these two values alone would keep the answers on the screen.
    activity.data.set('answerBoxVisibility', false)
    activity.data.merge({ match: {}, status: undefined })
  }
}

function act(item: ActivityItemModel, type: 'zoomIn' | 'zoomOut' | 'eatUp') {
  item.ctrlElement.executeCurrentAction({ type, id: storedIdOf(item) })
}

function show({ ctrlElement }: ActivityItemModel) {
  ctrlElement.setHasInitElementShow(true)
  ctrlElement.setIsElementShow(true)
}
