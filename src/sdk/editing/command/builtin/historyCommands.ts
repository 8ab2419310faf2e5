import type { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { BaseCommand } from '../BaseCommand'

export class RedoCommand extends BaseCommand<IHistoryService> {
  execute() {
    this.executor.redo()
  }
}

export class UndoCommand extends BaseCommand<IHistoryService> {
  /** False keeps hosts from hearing of it. */
  execute(revoke?: boolean) {
    this.executor.undo(revoke)
  }
}
