import type { AtomPatch } from '../../model/patches'
import type { ServiceId } from '../di/container'

/** One undo step: the changes of one bracket, in the order they were made. */
export interface HistoryAction {
  id: string
  atomPatches: AtomPatch[]
  /** Steps behind each other with one series are undone and redone together, as those of a held key are. */
  series?: string
}

export interface StackChange {
  action: HistoryAction
  stackId: string
}

export interface UndoRedoResult {
  action: HistoryAction
  /** Each changed model once, in the order it was changed. */
  changeModelIds: string[]
}

/** The document's own stack. It always exists. */
export const DEFAULT_STACK_ID = 'default'

/** Undo and redo stacks and the one open bracket. A change outside any bracket can't be undone. */
export interface IDataAction {
  createStack(): string
  setSkipRecord(skip: boolean): void
  setActionId(id: string): void
  stashPatch(patch: AtomPatch): void
  getIsRecording(): boolean
  startRecord(series?: string): void
  endRecord(stackId?: string): void
  forbidRecordAction(): void
  enableRecordAction(): void
  resetActionId(): void
  /** `getData` gives the model's fields after the change. It is a function because most changes need no copy of them. */
  recordAction(patch: AtomPatch, getData: () => unknown): void
  preview(change: () => void): () => void
  onUndoStackChange(listener: (change: StackChange) => void): void
  onRedoStackChange(listener: (change: StackChange) => void): void
  clear(stackId?: string): void
  undo(stackId?: string): UndoRedoResult | undefined
  redo(stackId?: string): UndoRedoResult | undefined
  cancelRecord(): void
  getUndoStackLength(stackId?: string): number
  getRedoStackLength(stackId?: string): number
  getExistStackIds(): string[]
}
export const IDataAction: ServiceId<IDataAction> = Symbol('IDataAction')
