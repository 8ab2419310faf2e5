import { orvuDepsContainer } from '../../kernel/di/container'
import type { Command } from '../../kernel/ids/ICommandService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'

/** Base of commands that one service carries out. */
export abstract class BaseCommand<Executor> implements Command {
  protected historyService = orvuDepsContainer.get(IHistoryService)
  protected elementService = orvuDepsContainer.get(IElementService)

  constructor(protected executor: Executor) {}

  abstract execute(params?: unknown): unknown
}
