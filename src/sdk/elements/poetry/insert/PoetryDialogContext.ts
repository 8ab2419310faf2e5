import { createContext, useContext, type Dispatch, type SetStateAction } from 'react'
import type { Poet } from '../works/ClassicalWork'
import type { FoundWork } from '../works/preparePoem'

/** Lists may show the same work, so the choice belongs to one of them. */
export interface PoetrySelection {
  list: string
  work: FoundWork
}

export interface PoetryDialogActions {
  selection?: PoetrySelection
  selectPoetry: Dispatch<SetStateAction<PoetrySelection | undefined>>
  insertPoetry(work: FoundWork): void
  openPoet(poet: Poet): void
  /** Lets the teacher write a poem. */
  createPoetry(title: string): void
}

export const PoetryDialogContext = createContext<PoetryDialogActions | undefined>(undefined)

/** For the views inside the dialog. */
export const usePoetryDialog = () => useContext(PoetryDialogContext)!
