/*
 * Runs the game of filling the gaps of a text. `hover` finds the gap under a material and marks
 * it, `drop` settles the material there and writes `match`, and `check` grades all gaps and gives
 * the verdicts in a row. That row runs on after `check` has returned, so a move, a reset or
 * leaving the slide has to stop it. `verdicts` and `unmarked` belong together: each job in the one
 * takes one entry from the other.
 */
import { maxBy } from 'lodash-es'
import type { Rect } from '../../../../kernel/base/PositionInfo'
import type { ActivityModel } from '../../ActivityModel'
import type { ActivityItemModel } from '../../item/ActivityItemModel'
import { materialScaleX, materialScaleY, type ActivityCheckStatus } from '../../kinds/activityKinds'
import type { FillingContent, GapFillingConfig } from '../../records/activityRecords'
import type { SlideGame } from '../SlideGame'
import { dealMaterials, drawnBoxOf, findItem, findItems, isSameAnswer, overlapOf } from '../slideItems'
import { JobQueue } from '../sounds/JobQueue'
import { playActivitySound, playActivitySoundThen } from '../sounds/activitySounds'
import { gradeGaps } from './gradeGaps'

const verdictPauseMs = 300
/** The look of a material that fits into a gap. */
const small = 'gap-scale'

/** A gap of the text, on the slide. */
interface Gap extends Rect {
  /**
   * The place in the stem's `hotAreaList`. It is matched with `gapContents` by number, so both
   * need the same order.
   */
  index: number
}

/** Materials are dropped into the gaps of a text. The activity's `match` has model ids by the gap's index. */
export class GapFillingEngine implements SlideGame {
  private over?: Gap
  private verdicts = new JobQueue()
  /** Those that no verdict has come to yet. */
  private unmarked: [ActivityItemModel | undefined, ActivityCheckStatus][] = []

  constructor(
    private readonly activity: ActivityModel,
    private readonly slideId: string,
  ) {}

  begin() {
    this.stem?.ctrlElement.setIsLocked(true)
  }

  end() {
    // Stopped before the list is emptied, as a job that found no entry would fail. The marks still
    // due are then given at once and without sound.
    this.verdicts.clear()
    for (const [material, status] of this.unmarked.splice(0)) material?.ctrlElement.setCheckStatus(status)
    if (this.over) this.leave(this.over)
    this.over = undefined
  }

  private get config(): GapFillingConfig | undefined {
    return this.activity.data.getIn('config') as GapFillingConfig | undefined
  }

  /** The item that shows the text. */
  private get stem(): ActivityItemModel | undefined {
    return findItem(this.config?.stem.id, this.slideId)
  }

  private get gapContents(): FillingContent[] {
    const contents = this.config?.stem.paragraphs.flatMap((paragraph) => paragraph.contents) ?? []
    return contents.filter((content) => content._type === 'FillingContent')
  }

  /**
   * Wrong answers on offer count as materials too, and so does each item that a gap lists.
   */
  private get materials(): ActivityItemModel[] {
    const answers = [...(this.config?.invalidItems ?? []), ...this.gapContents.flatMap(({ items }) => items)]
    return findItems(
      answers.map(({ id }) => id),
      this.slideId,
    )
  }

  private get match(): Record<string, string> {
    return this.activity.data.getIn('match')
  }

  /**
   * Without a gap the key is "undefined", which `match` doesn't have, so the answer is undefined.
   */
  private materialIn(gap?: number): ActivityItemModel | undefined {
    return this.materials.find(({ id }) => id === this.match[String(gap)])
  }

  /** The one that the material covers most. */
  private gapUnder(material: ActivityItemModel): Gap | undefined {
    const { stem } = this
    if (!stem || !this.materials.includes(material)) return undefined
    const { width, height, ...place } = drawnBoxOf(material)
    // The drawn box doesn't know of the smaller look. One of 100 x 100 that lies in a gap has to
    // count as 78 x 78 with a scale of 0.78.
    const box = isSmall(material)
      ? { ...place, width: width * materialScaleX, height: height * materialScaleY }
      : { ...place, width, height }
    const origin = drawnBoxOf(stem)
    // The areas are given from the corner of the stem, the material's box from that of the slide.
    const touched = stem.data
      .getIn('hotAreaList')
      .map((area, index) => ({ ...area, index, x: area.x + origin.x, y: area.y + origin.y }))
      .map((gap) => ({ gap, overlap: overlapOf(box, gap) }))
      .filter(({ overlap }) => overlap.width >= 0 && overlap.height >= 0)
    // Touching edges are enough, with an overlap of 0. Among equals the first gap wins, and
    // without any the result is undefined.
    return maxBy(touched, ({ overlap }) => overlap.width * overlap.height)?.gap
  }

  hover(material: ActivityItemModel) {
    const gap = this.gapUnder(material)
    // Compared by index, since each call makes new gap objects.
    if (gap?.index !== this.over?.index) {
      if (this.over) this.leave(this.over)
      if (gap) this.enter(gap, material)
      this.over = gap
    }
    // The marks stand for the placing that was checked, so any move makes them void. The queue
    // goes first, for its jobs need the entries that `clearMarks` throws away.
    this.verdicts.clear()
    this.clearMarks()
    const { data } = this.activity
    // A full or correct text is open again once something moves. Before the first status there is
    // nothing to take back.
    if (data.get('status') !== undefined) data.set('status', 'PLAYING')
  }

  private enter({ index }: Gap, material: ActivityItemModel) {
    const occupant = this.materialIn(index)
    // A material held over the gap it already fills doesn't push itself out.
    const isTaken = occupant !== undefined && occupant !== material
    if (isTaken) setLook(occupant, 'translucent')
    this.stem?.ctrlElement.changeHotAreaClass(index, isTaken ? 'gap-none' : 'gap-enter')
  }

  private leave({ index }: Gap) {
    this.stem?.ctrlElement.changeHotAreaClass(index, this.materialIn(index) ? '' : 'gap-leave')
    // The occupant of the gap isn't remembered, so the look is taken from all materials.
    for (const material of this.materials) setLook(material, '')
  }

  private clearMarks() {
    this.unmarked = []
    for (const { ctrlElement } of this.materials) ctrlElement.setCheckStatus('NOTCHECK')
  }

  drop(material: ActivityItemModel): boolean {
    const gap = this.over
    this.over = undefined
    if (!this.materials.includes(material)) return false
    // Drops two entries: the gap this material came from, and the one it now goes to. Let go
    // beside the gaps, it only loses its old one.
    const others = Object.entries(this.match).filter(
      ([index, id]) => id !== material.id && Number(index) !== gap?.index,
    )
    if (gap) {
      playActivitySound(this.activity, 'dragIn')
      // Looked up while `match` still has the old state. Whoever was in the gap goes back to its
      // place.
      const occupant = this.materialIn(gap.index)
      if (occupant !== material) occupant?.ctrlElement.resetPosition()
      const { width, height } = drawnBoxOf(material)
      // Centred by its smaller size: 100 wide at a scale of 0.78 in a gap 98 wide, it starts (98 -
      // 78) / 2 = 10 from the left edge.
      material.ctrlElement.setPosition(
        gap.x + (gap.width - width * materialScaleX) / 2,
        gap.y + (gap.height - height * materialScaleY) / 2,
      )
      others.push([String(gap.index), material.id])
    }
    const match = Object.fromEntries(others)
    this.activity.data.set('match', match)

    const placed = Object.values(match)
    // Goes over all materials, as the one pushed out has to grow again and lose its translucent
    // look.
    for (const each of this.materials) each.ctrlElement.setClass(placed.includes(each.id) ? small : '')
    this.stem?.ctrlElement.clearHotAreaClass()
    if (placed.length === this.gapContents.length) this.activity.data.set('status', 'FINISH')
    return gap !== undefined
  }

  /** Marks the materials one after the other, unless all are right. */
  check() {
    // The first item of a gap is its answer; any others only serve as materials.
    const answers = this.gapContents.map(({ items, tieNumber }) => ({
      material: findItem(items[0]?.id, this.slideId),
      tieNumber,
    }))
    const filled = answers.map((_, index) => this.materialIn(index))
    const grades = gradeGaps(answers, filled, isSameAnswer)
    if (!grades.includes(false)) {
      playActivitySound(this.activity, 'allTrue')
      this.activity.data.set('status', 'CORRECT')
      return
    }

    // The sound of an earlier check may still be going on, and would take its turn in this row too.
    this.verdicts = new JobQueue()
    // An empty gap stays in the row with no material. It gets the sound for a wrong answer, but
    // there is nothing to mark.
    this.unmarked = grades.map((isRight, index) => [filled[index], isRight ? 'CHECKRIGHT' : 'CHECKWRONG'])
    for (const isRight of grades)
      this.verdicts.push((next) => {
        const [material, status] = this.unmarked.shift()!
        material?.ctrlElement.setCheckStatus(status)
        const sound = isRight ? 'checkAnswerTrue' : 'checkAnswerWrong'
        // The next verdict waits for `next`, so sounds don't overlap.
        void playActivitySoundThen(this.activity, sound, verdictPauseMs, next)
      })
    this.verdicts.start()
    this.activity.data.set('status', 'PLAYING')
  }

  reset({ isSilent = false } = {}) {
    if (!isSilent) playActivitySound(this.activity, 'reset')
    this.verdicts.clear()
    dealMaterials(this.materials)
    this.clearMarks()
    this.stem?.ctrlElement.clearHotAreaClass()
    this.activity.data.merge({ match: {}, status: 'PLAYING' })
  }
}

/**
 * Split into names, so that a longer class containing this one doesn't count.
 */
const isSmall = ({ data }: ActivityItemModel) => data.get('className').split(' ').includes(small)

/** Small ones stay small. */
function setLook(material: ActivityItemModel, look: string) {
  // For a small one, "translucent" gives "gap-scale translucent", and an empty look leaves
  // "gap-scale".
  material.ctrlElement.setClass(isSmall(material) ? `${small} ${look}`.trim() : look)
}
