import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { PoemEditorName } from './PoemRecord'

const slideWidth = () => serviceAccessor.slideService.getSize().width

const maxWidths: Record<PoemEditorName, (slideWidth: number) => number> = {
  editors: (width) => Math.min(width - 260, 1020),
  translationOriginalEditors: (width) => Math.min((341 / 1280) * width, 341),
  translationExpandEditors: (width) => Math.min(0.390625 * width, 500),
  translationPackUpEditors: (width) => Math.min(width - 260, 1020),
}

/** How wide the lines of a list may become on the current slide. */
export const getEditorMaxWidth = (name: PoemEditorName) => maxWidths[name](slideWidth())

/** On both sides of the page while it is edited. */
export const getPoemPageMargin = () => Math.min(0.05 * slideWidth(), 64)
export const getPoemPagePadding = () => Math.min(0.0375 * slideWidth(), 48)

export function getPoemElementSize() {
  const { width, height } = serviceAccessor.slideService.getSize()
  return { width: Math.min(width - 40, 1240), height: Math.max(height - 120, 100) + (50 * height) / 720 }
}
