import { recordStep } from '../../editing/history/recordStep'
import { insertElements } from '../../editing/slide/insertElements'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { NewSlideOptions } from '../../kernel/ids/IStageService'

/** For records that are still being made, and may not be. */
export async function insertElement(creating: SaveRecord | Promise<SaveRecord | undefined>) {
  const element = await creating
  if (element) insertElements(element)
}

/** Puts a slide with these elements behind the current one and shows it, as one step to undo. */
export async function insertSlide(elements: SaveRecord[], options: NewSlideOptions) {
  const { stageService, selectionService } = serviceAccessor
  const slide = await stageService.createSlideSaveInfo(options)
  if (!slide) return
  recordStep(() => {
    const [slideId] = stageService.insertSlides([{ ...slide, elements }])
    stageService.jumpSlideById(slideId)
    selectionService.clearActiveElements()
  })
}
