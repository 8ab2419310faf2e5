import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'

/** Such as a logo or the name of the school. The elements change places between the slide and the board. */
export async function showOnEveryPage(ids: string[], isEverywhere: boolean) {
  const { elementService, slideService, stageService, selectionService } = serviceAccessor
  const records = await Promise.all(
    // Whole, as for no clipboard: a table would give it the chosen cells alone.
    ids.map((id) => elementService.getElementPastedData(elementService.getElementCloneData(id))),
  )
  recordStep(() => {
    selectionService.clearActiveElements()
    if (isEverywhere) {
      slideService.deleteElements(ids)
      stageService.addStageElements(records)
    } else {
      stageService.deleteStageElementsById(ids)
      slideService.addElements(records)
    }
  })
}
