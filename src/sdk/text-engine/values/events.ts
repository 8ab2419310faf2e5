import type { PropertyType } from './enums'
import type { SimpleSegment } from '../text/segments'
import type { Char } from '../text/chars'
import type { List } from './collections'

// oxlint-disable-next-line typescript/no-explicit-any -- each event has an argument record of its own
export type EngineEventHandler = (args: any) => void

/**
 * Handlers run one after the other, in the order in which they subscribed, before `emit` returns. An error from one
 * of them ends the dispatch and reaches the caller of `emit`.
 */
export class BaseEventEmitter {
  // The lists are replaced, never changed, so a running dispatch keeps the handlers it began with.
  private readonly eventHandlers = new Map<string, readonly EngineEventHandler[]>()

  emit(eventName: string, args?: unknown) {
    for (const handler of this.eventHandlers.get(eventName) ?? []) handler(args)
  }

  on(eventName: string, handler: EngineEventHandler) {
    this.eventHandlers.set(eventName, [...(this.eventHandlers.get(eventName) ?? []), handler])
  }

  remove(eventName: string, handler: EngineEventHandler) {
    const handlers = this.eventHandlers.get(eventName)
    if (handlers?.includes(handler)) {
      this.eventHandlers.set(
        eventName,
        handlers.filter((known) => known !== handler),
      )
    }
  }
}

/** Chars at `Offset` that give way to others. */
export class CharChangeEventArgs {
  readonly Offset: number
  readonly RemovedChars: List<Char>
  readonly InsertedChars: List<Char>
  readonly RemovedLength: number
  readonly InsertedLength: number
  IsFromUndoRedo = false

  constructor(offset: number, removedChars: List<Char>, insertedChars: List<Char>) {
    this.Offset = offset
    this.RemovedChars = removedChars
    this.InsertedChars = insertedChars
    this.RemovedLength = removedChars.Count
    this.InsertedLength = insertedChars.Count
  }
}

export class StyleChangeEventArgs {
  ChangedSegment: SimpleSegment
  ChangedProperty: PropertyType
  IsFromUndoRedo = false

  constructor(changedSegment: SimpleSegment, changedProperty: PropertyType) {
    this.ChangedSegment = changedSegment
    this.ChangedProperty = changedProperty
  }
}

export class ValueChangeEventArgs<Value = unknown> {
  readonly OldValue: Value
  readonly Value: Value

  constructor(oldValue: Value, value: Value) {
    this.OldValue = oldValue
    this.Value = value
  }
}

export class ArgumentNullException extends Error {}
