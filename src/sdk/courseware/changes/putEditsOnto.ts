import type { SaveRequest, StorageModel } from '../../kernel/ids/IStorageService'

/** Edits that were built while an earlier save was still written, put on top of what it left. */
export function putEditsOnto(saved: StorageModel, { newModel, diffModel }: SaveRequest): SaveRequest {
  const edited = new Set(diffModel.slides.map(({ index }) => index))
  const savedSlides = new Map(saved.slides.map((slide, index) => [saved.board.slides[index], slide]))
  const slides = newModel.slides.map((slide, index) =>
    edited.has(index) ? slide : (savedSlides.get(newModel.board.slides[index]) ?? slide),
  )
  return { newModel: { ...newModel, slides }, diffModel: { ...diffModel, board: newModel.board } }
}
