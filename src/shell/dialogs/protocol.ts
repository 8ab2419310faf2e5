import type { FileFilter } from '../types.ts'

// Between the desktop process and the page of a file dialog.

export const dialogMessage = 'shell:file-dialog'

export interface DialogPlan {
  kind: 'open' | 'folder' | 'save'
  title: string
  buttonLabel: string
  isMultiple: boolean
  showsHidden: boolean
  filters: FileFilter[]
  /** Where it starts. */
  folder: string
  /** The name suggested for saving. */
  name: string
  places: { label: string; path: string }[]
}

export interface Entry {
  name: string
  isFolder: boolean
}

export interface Listing {
  folder: string
  /** Folders first, then by name as a Chinese reader expects it. */
  entries: Entry[]
  /** Why this is not the folder asked for, or why it is empty. */
  notice?: string
}

/** What the desktop process says to a choice. */
export type Verdict =
  | { kind: 'done' }
  | { kind: 'enter'; folder: string }
  | { kind: 'refused'; reason: string }
  | { kind: 'ask'; question: string }

/** What the page can ask for, each with its arguments and its answer. */
export interface DialogCalls {
  plan(): DialogPlan
  list(folder: string): Listing
  makeFolder(parent: string, name: string): Listing
  /** `isSure` answers the question of an earlier "ask". */
  choose(folder: string, names: string[], isSure: boolean): Verdict
  cancel(): void
}
