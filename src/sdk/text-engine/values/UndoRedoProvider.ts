import { Stack } from './collections'
import { ArgumentNullException } from './events'

export interface UndoRedoOperation {
  Undo(): void
  Redo(): void
}

/** An editing history without a size limit. */
export class UndoRedoProvider {
  private readonly undoStack = new Stack<UndoRedoOperation>()
  private readonly redoStack = new Stack<UndoRedoOperation>()
  private isRunning = false

  get CanUndo() {
    return this.undoStack.any()
  }

  get CanRedo() {
    return this.redoStack.any()
  }

  /** What an undo or redo changes is no step of its own, so nothing is recorded while one runs. */
  Insert(operation: UndoRedoOperation) {
    if (!operation) throw new ArgumentNullException()
    if (this.isRunning) return

    this.undoStack.push(operation)
    this.redoStack.clear()
  }

  Undo(count = 1) {
    this.run(count, this.undoStack, this.redoStack, (operation) => operation.Undo())
  }

  Redo(count = 1) {
    this.run(count, this.redoStack, this.undoStack, (operation) => operation.Redo())
  }

  ClearAll() {
    this.undoStack.clear()
    this.redoStack.clear()
  }

  private run(
    count: number,
    from: Stack<UndoRedoOperation>,
    to: Stack<UndoRedoOperation>,
    step: (operation: UndoRedoOperation) => void,
  ) {
    for (let done = 0; done < count; done++) {
      const operation = from.pop()
      if (!operation) return

      this.isRunning = true
      try {
        step(operation)
        to.push(operation)
      } catch (error) {
        // The steps left no longer fit the text.
        this.ClearAll()
        throw error
      } finally {
        this.isRunning = false
      }
    }
  }
}
