import type { PoemKind } from '../records/PoemRecord'

/** What the service of classical works knows of a poem or an essay. */
export interface ClassicalWork {
  id: string
  workId: string
  title: string
  author: string
  dynasty: string
  kind: PoemKind
  /** Lines end with a line feed, also in the translation. */
  content: string
  translation?: string
  /** About the work. */
  introduce?: string
  /** About the poet. */
  authorIntroduce?: string
  /** Address of the work's article in an encyclopaedia. */
  wiki?: string
  /** Of the recitation in the maker's storage. */
  fileKey?: string
  /** Of the recitation. */
  version?: number | string
}

export interface Poet {
  id: string
  name: string
  dynasty: string
}
