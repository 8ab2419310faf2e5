import type { Point } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { withMembers } from '../group/withMembers'
import type { ClipboardServices } from './clipboardServices'

type Services = Pick<ClipboardServices, 'stage' | 'slide' | 'model'>

const step: Point = { x: 20, y: 20 }
const stepsOfTypes: Record<string, Point> = { Audio: { x: 50, y: 90 } }

const keyOf = ({ stage }: Services, id: string) => `${stage.getCurrSlideId()}-${id}`

/** Keeps the copies of an element from covering one another: each paste lands a step further right and down. */
export const pasteOffset = {
  /** How often each element was pasted onto each slide since it was last copied there. */
  pasteCountsMap: new Map<string, number>(),

  transform(services: Services, record: SaveRecord) {
    if (!record.id) return
    const key = keyOf(services, record.id)
    const pasted = this.pasteCountsMap.get(key)
    const isOnThisSlide = () => {
      const ids = withMembers(services.slide.getElementIds(), services.model)
      return ids.some((id) => services.model.getModelSync(id)?.data.get('id') === record.id)
    }
    const count = pasted === undefined ? Number(isOnThisSlide()) : pasted + 1
    this.pasteCountsMap.set(key, count)

    const { x, y } = stepsOfTypes[record._type ?? ''] ?? step
    record.x = (Number.isFinite(record.x) ? record.x : 0) + count * x
    record.y = (Number.isFinite(record.y) ? record.y : 0) + count * y
  },

  /** For texts and pictures that are no copied elements: they always come to one place, and would hide one another. */
  leaveCoveredPlace({ slide, model }: Pick<Services, 'slide' | 'model'>, records: SaveRecord[]) {
    const places = slide.getElementIds().flatMap((id) => model.getModelSync(id)?.data.getSome(['x', 'y']) ?? [])
    const isCovering = () =>
      records.some((record) => places.some(({ x, y }) => Math.hypot(x - record.x, y - record.y) < 1))
    while (isCovering())
      for (const record of records) {
        record.x += step.x
        record.y += step.y
      }
  },

  resetPasteCount(services: Services, { id }: SaveRecord) {
    if (id) this.pasteCountsMap.delete(keyOf(services, id))
  },
}
