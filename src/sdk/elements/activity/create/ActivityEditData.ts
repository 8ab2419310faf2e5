import type { TextOrFormula } from '../activityText'
import type { ActivityDifficulty, ActivityType } from '../kinds/activityKinds'

/**
 * An activity as its editor, which is no part of the SDK, hands it over. Entries without an id are given one, in place:
 * the items that are made for them take it over.
 */
export interface ActivityEditData {
  key: ActivityType
  /** Categories, lines of a text with gaps, containers, right options, groups of statements or questions. */
  containers?: EditContainer[]
  /** Materials that belong nowhere, or wrong options. */
  invalidItems?: EditEntry[]
  config?: {
    /** For each question, ms. */
    interval?: number
    title?: string
    difficulty?: ActivityDifficulty
  }
}

export interface EditEntry {
  id?: string
  text?: string
}

export interface EditContainer extends EditEntry, TextOrFormula {
  materials?: EditMaterial[]
}

export interface EditMaterial extends EditEntry, TextOrFormula {
  /** "FillingItem" for a gap in a text. For options and statements, whether they are right. */
  type?: unknown
}
