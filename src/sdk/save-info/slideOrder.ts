import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { CoursewareFile, StorageModel } from '../kernel/ids/IStorageService'

/** For sorting slide files by the number in their path. */
export function sortSlideItem(first: Pick<CoursewareFile, 'path'>, second: Pick<CoursewareFile, 'path'>): 1 | -1 {
  return numberIn(first.path) > numberIn(second.path) ? 1 : -1
}

function numberIn(path: string): number {
  return Number(/^\D*(\d+)\D*$/.exec(path)?.[1])
}

/** For sorting slide records as the board lists them. */
export function sortSlideSaveInfo({ board }: Pick<StorageModel, 'board'>) {
  const placeOf = ({ id }: SaveRecord) => board.slides.indexOf(id!)
  return (first: SaveRecord, second: SaveRecord): 1 | -1 => (placeOf(first) > placeOf(second) ? 1 : -1)
}
