import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { Background } from './SlideData'

export interface NewSlide {
  id?: string
  width?: number
  height?: number
  /** The theme's id; none by default. */
  theme?: number | null
  background?: Background
  _isBackgroundAlone?: boolean
  keepIndependentSize?: boolean
  extensions?: SaveRecord[]
}

/** The record of a blank slide. */
export async function slideCreator({
  id,
  width,
  height,
  theme,
  _isBackgroundAlone,
  background,
  keepIndependentSize,
  extensions,
}: NewSlide): Promise<SaveRecord> {
  return {
    _type: 'Slide',
    id,
    elements: [],
    _unknownElements: [],
    width,
    height,
    themeForSlide: { _type: 'Theme', themeId: theme ?? -1 },
    _isBackgroundAlone: Boolean(_isBackgroundAlone),
    background,
    keepIndependentSize: Boolean(keepIndependentSize),
    extensions,
  }
}
