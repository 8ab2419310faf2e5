import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { newCard } from '../web-card/WebElementData'

export async function teachingDrawingBoardCardCreator(fields: SaveRecord): Promise<SaveRecord> {
  return newCard('TeachingDrawingBoardCard', fields, ['displayUrl', 'title', 'editUrl', 'thumbUri'])
}
