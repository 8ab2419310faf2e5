/*
 * Runs a game in which materials are dragged into slots beside containers. `hover` keeps track of
 * the slot under the dragged material, `drop` records the pair in the activity's `match`, and
 * `check` takes wrong pairs out of it and queues their materials to go back. Progress lives in
 * `match`, while `hovered`, `refused` and the queue last only as long as the engine. `end` has to
 * run when play stops, to finish what the queue still holds.
 */
import { maxBy } from 'lodash-es'
import type { Rect } from '../../../../kernel/base/PositionInfo'
import type { ActivityModel } from '../../ActivityModel'
import type { ActivityItemModel } from '../../item/ActivityItemModel'
import { skinScale, textMatchSlotHeight, textMatchSlotWidth } from '../../kinds/activityKinds'
import type { TextMatchConfig, TextMatchItem } from '../../records/activityRecords'
import type { SlideGame } from '../SlideGame'
import { dealMaterials, drawnBoxOf, findItem, findItems, isSameAnswer, overlapOf, storedIdOf } from '../slideItems'
import { JobQueue } from '../sounds/JobQueue'
import { playActivitySound, playActivitySoundThen } from '../sounds/activitySounds'

const hintMs = 1000
/**
 * Used between two materials only when no sound is heard; otherwise the end of the sound sets the
 * pace.
 */
const sendBackPauseMs = 200

/** Once is enough for as long as the page lives. */
let textMatchHintShown = false

/** Each container takes the material that goes with it. The activity's `match` has stored ids by the container's. */
export class TextMatchEngine implements SlideGame {
  /**
   * The container whose slot is marked at the moment. `hover` sets it, and `drop` and `end` empty
   * it.
   */
  private hovered?: ActivityItemModel
  private sendBacks = new JobQueue()
  /** Those that are still to be sent back. */
  private refused: ActivityItemModel[] = []

  constructor(
    private readonly activity: ActivityModel,
    private readonly slideId: string,
  ) {}

  /** The first time, the slots show where materials go. */
  begin() {
    const { containers, materials } = this
    // Without materials the flag stays unset, so a later activity can still give the hint.
    if (textMatchHintShown || materials.length === 0) return
    textMatchHintShown = true
    for (const container of containers) this.showSlot(container, materials[0])
    setTimeout(() => containers.forEach((container) => this.hideSlot(container)), hintMs)
  }

  end() {
    // The queue is emptied first, so that a sound ending later starts no further job. Those still
    // waiting then go back at once, without sounds.
    this.sendBacks.clear()
    this.sendBack(this.refused)
    if (this.hovered) this.leave(this.hovered)
    this.hovered = undefined
  }

  private get matchItems(): readonly TextMatchItem[] {
    return (this.activity.data.getIn('config') as TextMatchConfig | undefined)?.matchItems ?? []
  }

  private get materials(): ActivityItemModel[] {
    return findItems(
      this.matchItems.map(({ matchId }) => matchId),
      this.slideId,
    )
  }

  private get containers(): ActivityItemModel[] {
    // An entry whose two ids are equal adds a material but no container, so there can be more
    // materials than slots.
    const pairs = this.matchItems.filter(({ id, matchId }) => id !== matchId)
    return findItems(
      pairs.map(({ id }) => id),
      this.slideId,
    )
  }

  private get match(): Record<string, string> {
    return this.activity.data.getIn('match')
  }

  private materialIn(container: ActivityItemModel): ActivityItemModel | undefined {
    return findItem(this.match[storedIdOf(container)], this.slideId)
  }

  /** From the left edge of a container to the right edge of its material. */
  private get hotSpotOffset(): number {
    const resources = this.activity.data.getIn('activitySetting')?.resources ?? []
    // Without a stored offset this is 0, and the slot then ends at the container's left edge.
    const relativeOffset = resources.find(({ id }) => id === 'Container')?.hotspotInfo?.relativeOffset ?? 0
    return relativeOffset * skinScale
  }

  /** The one whose slot the material covers most. */
  private containerUnder(material: ActivityItemModel): ActivityItemModel | undefined {
    const box = drawnBoxOf(material)
    const slotOf = (container: ActivityItemModel): Rect => {
      const { x, y } = drawnBoxOf(container)
      return {
        x: x + this.hotSpotOffset - textMatchSlotWidth,
        y,
        width: textMatchSlotWidth,
        height: textMatchSlotHeight,
      }
    }
    const covered = this.containers
      .map((container) => ({ container, overlap: overlapOf(box, slotOf(container)) }))
      .filter(({ overlap }) => overlap.width > 0 && overlap.height > 0)
    // Compares areas: a shared 30 by 20 (600) wins over 50 by 10 (500). Where no slot is covered
    // the list is empty and the answer is undefined.
    return maxBy(covered, ({ overlap }) => overlap.width * overlap.height)?.container
  }

  hover(material: ActivityItemModel) {
    if (this.materials.includes(material)) {
      const container = this.containerUnder(material)
      // Acts only on a change, so moving about within one slot doesn't repeat the actions. The old
      // slot is left before the new one is entered.
      if (container !== this.hovered) {
        if (this.hovered) this.leave(this.hovered)
        if (container) this.enter(container, material)
        this.hovered = container
      }
    }
    const { data } = this.activity
    // Moving any item, material or not, puts an earlier result aside. A status that was never set
    // stays so.
    if (data.get('status') !== undefined) data.set('status', 'PLAYING')
  }

  private enter(container: ActivityItemModel, material: ActivityItemModel) {
    const occupant = this.materialIn(container)
    // A slot taken by another material isn't opened; its occupant turns translucent to show that
    // it would give way. A material over its own slot counts as if the slot were free.
    if (occupant && occupant !== material) {
      occupant.ctrlElement.setClass('translucent')
      container.ctrlElement.setClass('')
    } else this.showSlot(container, material)
  }

  private leave(container: ActivityItemModel) {
    this.materialIn(container)?.ctrlElement.setClass('')
    this.hideSlot(container)
  }

  private showSlot({ ctrlElement, data }: ActivityItemModel, material: ActivityItemModel) {
    const { hotSpotOffset } = this
    ctrlElement.executeCurrentAction({
      type: 'showHotSpot',
      id: data.get('id'),
      elementIds: [storedIdOf(material)],
      hotSpotOffset,
    })
  }

  private hideSlot({ ctrlElement, data }: ActivityItemModel) {
    ctrlElement.executeCurrentAction({ type: 'hideHotSpot', id: data.get('id') })
  }

  drop(material: ActivityItemModel): boolean {
    const container = this.hovered
    this.hovered = undefined
    if (!this.materials.includes(material)) return false
    if (container) {
      playActivitySound(this.activity, 'dragIn')
      // Has to be looked up before `match` changes below, or the material that must give way could
      // no longer be found.
      const occupant = this.materialIn(container)
      if (occupant && occupant !== material) {
        occupant.ctrlElement.resetPosition()
        occupant.ctrlElement.setClass('')
      }
      this.glideInto(container, material)
      this.hideSlot(container)
    }
    // Leaves the former container before the new pair is written, so a material is never in two.
    // With A: m1 and B: m2, dropping m1 on B first leaves B: m2, then B: m1. Dropped outside the
    // slots, it is just taken out.
    this.takeOut([material])
    if (container) this.activity.data.set('match', { ...this.match, [storedIdOf(container)]: storedIdOf(material) })
    // Counts filled containers, right or wrong; `check` is what judges them.
    if (Object.keys(this.match).length === this.containers.length) this.activity.data.set('status', 'FINISH')
    return container !== undefined
  }

  private glideInto(container: ActivityItemModel, material: ActivityItemModel) {
    const slot = drawnBoxOf(container)
    const box = drawnBoxOf(material)
    // Lines up the right edges and centres the material on the container's height: with a
    // container at y 100, 60 high, and a material 80 high, y is 100 - 20 / 2 = 90. The offsets
    // lead from there back to where the material is drawn now, so it sets out from the place where
    // it was let go.
    const x = slot.x + this.hotSpotOffset - box.width
    const y = slot.y - (box.height - slot.height) / 2
    material.ctrlElement.executeCurrentAction({
      type: 'resetPosition',
      id: storedIdOf(material),
      prePosition: { x, y, offsetX: box.x - x, offsetY: box.y - y },
    })
  }

  private takeOut(materials: readonly ActivityItemModel[]) {
    const taken = materials.map(storedIdOf)
    // Looks at the values, so the caller needn't know which containers hold the materials.
    const others = Object.entries(this.match).filter(([, id]) => !taken.includes(id))
    this.activity.data.set('match', Object.fromEntries(others))
  }

  /** Sends the wrong materials back one after the other. */
  check() {
    const wrong = this.containers.flatMap((container) => {
      const material = this.materialIn(container)
      const pair = this.matchItems.find(({ id }) => id === storedIdOf(container))
      // An empty container isn't counted as wrong, and another material with the same words is as
      // right as the one configured.
      const isRight = !material || isSameAnswer(material, findItem(pair?.matchId, this.slideId))
      return isRight ? [] : material
    })
    if (wrong.length === 0) {
      playActivitySound(this.activity, 'allTrue')
      this.activity.data.set('status', 'CORRECT')
      return
    }

    // Must come before the queue starts, because `sendBack` passes over whatever is still in
    // `match`.
    this.takeOut(wrong)
    this.activity.data.set('status', 'PLAYING')
    this.refused = wrong
    this.sendBacks = new JobQueue()
    for (const material of wrong)
      this.sendBacks.push((next) => {
        // A material that was placed again in the meantime makes no sound and no pause; the next
        // one follows directly.
        if (this.sendBack([material])) void playActivitySoundThen(this.activity, 'dragLeave', sendBackPauseMs, next)
        else next()
      })
    this.sendBacks.start()
  }

  /** Leaves those that have been placed again meanwhile. Answers whether any went back. */
  private sendBack(materials: readonly ActivityItemModel[]): boolean {
    // Asked at the time of sending, not when the job was queued, so that a newly placed material
    // isn't pulled out of its slot.
    const placed = Object.values(this.match)
    const leaving = materials.filter((material) => !placed.includes(storedIdOf(material)))
    for (const { ctrlElement } of leaving) ctrlElement.resetPosition()
    this.refused = this.refused.filter((material) => !materials.includes(material))
    return leaving.length > 0
  }

  /**
   * A silent reset clears the answers and the waiting materials but moves nothing and plays
   * nothing; otherwise the materials are also dealt anew.
   */
  reset({ isSilent = false } = {}) {
    this.sendBacks.clear()
    this.refused = []
    if (!isSilent) {
      playActivitySound(this.activity, 'reset')
      dealMaterials(this.materials)
    }
    this.activity.data.merge({ match: {}, status: 'PLAYING' })
  }
}
