import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'

/** How hosts find a type in the log, where that isn't the type's own name. */
const typesInLog: Record<string, [logger: LoggerName, name: string]> = {
  Text: [LoggerName.TEXT, 'text'],
  ClassicalWorkElement: [LoggerName.POETRY, 'poetry'],
  HanziCard: [LoggerName.HANZI, 'hanzi'],
  RuledPaper: [LoggerName.RULED_PAPER, 'RuledPaper'],
  EnglishWordCard: [LoggerName.ENGLISH_WORD_CARD, 'wordCard'],
  Topic: [LoggerName.TOPIC, 'topic'],
  Table: [LoggerName.TABLE, 'table'],
}

/** The record of a new element. Nothing for a type that can't be made, or when its creator gives nothing. */
export async function createElement(type: string, options?: unknown): Promise<SaveRecord | undefined> {
  const { creator } = await orvuDepsContainer.get(IComponentService).getComponent(type)
  if (creator) return (await creator(options)) ?? undefined
  const [logger, name] = typesInLog[type] ?? [LoggerName.ORVU_V2_SDK_ADAPTER, type]
  orvuDepsContainer.get(ILogService).getLogger(logger).error(`${name} Component creator not found.`)
  return undefined
}

/** Puts a new element on the slide, by default the current one, and selects it. One undo step. */
export async function addElement(type: string, options?: unknown, slideId?: string) {
  const record = await createElement(type, options)
  if (!record) return
  serviceAccessor.historyService.doWithRecordAction(() => serviceAccessor.slideService.addElements([record], slideId))
}
