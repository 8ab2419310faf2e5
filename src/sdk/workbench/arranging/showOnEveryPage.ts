import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'

/** Such as a logo or the name of the school. The elements change places between the slide and the board. */
export async function showOnEveryPage(ids: string[], isEverywhere: boolean) {
  const { elementService, slideService, stageService, selectionService } = serviceAccessor
  const records = await Promise.all(
    ids.map(async (id) => {
      // Members leave their group, and stay where they are.
      const { x, y, rotation } = elementService.getPositionInfo(id)
      // Whole, as for no clipboard: a table would give it the chosen cells alone.
      const record = await elementService.getElementPastedData(elementService.getElementCloneData(id))
      return { ...record, x, y, rotation }
    }),
  )
  recordStep(() => {
    selectionService.clearActiveElements()
    slideService.deleteElements(ids)
    if (isEverywhere) stageService.addStageElements(records)
    else slideService.addElements(records)
  })
}
