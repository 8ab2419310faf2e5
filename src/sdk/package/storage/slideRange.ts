import type { SlideRange } from '../../kernel/config/SdkConfig'
import type { CoursewareFile } from '../../kernel/ids/IStorageService'

export interface ChosenSlides {
  isPartialSlides: boolean
  slideFilesFromFilter: CoursewareFile[]
  slideIdsFromFilter: string[]
  /** What the host doesn't want. */
  leftOut?: SlideRange
}

/** The slides that the host asked for. `files` and `ids` are in the same order. */
export function chooseSlides(files: CoursewareFile[], ids: string[], wanted: SlideRange): ChosenSlides {
  const { rangeItemType = 'slideId', range } = wanted
  const itemAt = (position: number) => (rangeItemType === 'slideIndex' ? position : ids[position])
  const isWanted = (_: unknown, position: number) => range.includes(itemAt(position))
  const rest = ids.map((_, position) => itemAt(position)).filter((item) => !range.includes(item))
  return {
    isPartialSlides: true,
    slideFilesFromFilter: files.filter(isWanted),
    slideIdsFromFilter: ids.filter(isWanted),
    leftOut: rest.length > 0 ? { rangeItemType, range: rest } : undefined,
  }
}
