import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { newCard } from '../web-card/WebElementData'

export async function noBookExperimentCreator(fields: SaveRecord): Promise<SaveRecord> {
  return newCard('NoBookExperiment', fields, ['displayUrl', 'title', 'editUrl', 'thumb'])
}
