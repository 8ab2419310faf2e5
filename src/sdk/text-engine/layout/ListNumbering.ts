import type { ParagraphNode } from '../text/ParagraphNode'
import type { AutoNumberType } from '../values/enums'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import { GetSortedBulletString } from './markerStyles'

/** Numbers the lists of a text in one pass: hand in its paragraphs in order. */
export class ListNumbering {
  /** How far each list has come, by indent level. */
  private readonly levels: Partial<Record<AutoNumberType, number>>[] = []

  /** The number text of a paragraph, or null for one without a number. */
  next({ HasMarker, MarkerProperty, IndentLevel }: ParagraphProperty, { Length }: ParagraphNode): string | null {
    if (!HasMarker) return null
    // Lists of deeper levels begin again.
    this.levels.length = IndentLevel + 1
    if (!MarkerProperty!.AutoNumber) return null

    const { AutoNumberType: type } = MarkerProperty!.AutoNumber
    const level = (this.levels[IndentLevel] ??= {})
    const number = (level[type] ?? 0) + 1
    // An empty paragraph shows the number that its text will have, and takes none.
    if (Length) level[type] = number
    return GetSortedBulletString(type, number)
  }
}
