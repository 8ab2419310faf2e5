import type { SaveRecord } from '../../../../kernel/base/SaveRecord'

const fullNameOf = ({ mediaName, pictureName }: SaveRecord): string => mediaName || pictureName || ''

/** Where the ending of the file begins. */
function endingAt(name: string): number {
  const dot = name.lastIndexOf('.')
  return dot < 0 ? name.length : dot
}

/** Without the ending of the file. */
export function shownMediaName(medium: SaveRecord): string {
  const name = fullNameOf(medium)
  return name.slice(0, endingAt(name))
}

/** The medium with another name and the ending that it had. */
export function renameMedium(medium: SaveRecord, shownName: string): SaveRecord {
  const old = fullNameOf(medium)
  const name = shownName + old.slice(endingAt(old))
  const { mediaName, pictureName } = medium
  return { ...medium, ...(mediaName && { mediaName: name }), ...(pictureName && { pictureName: name }) }
}
