/*
 * Builds the save record of a new dictation card and finds a place for it on the current slide.
 * Both exported creators come from creatorOf() and differ in type and title. They share
 * placedCards, so cards of either kind line up in the same columns. The counts live in memory
 * only.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { DictationContent } from './dictationRecords'
import { buildChineseDictationTitle, buildDictationTitle } from './dictationTitle'

const CARD = { width: 434, height: 72 }
const INITIAL_VOLUME = 0.7

const GAP = { x: 100, y: 50 }
const CARDS_IN_A_COLUMN = 5

/** How many cards each slide has got so far, deleted ones too. */
const placedCards = new Map<string, number>()

/** New cards stand below each other, and then in a further column a little to the right. */
function nextPlace(slideId: string): Point {
  // The second card has count 1 and stands at y = 72 + 2 * 50 = 172. The sixth has count 5, so
  // column 1 and row 0, which gives x 200 and y 50.
  const count = placedCards.get(slideId) ?? 0
  placedCards.set(slideId, count + 1)
  const column = Math.floor(count / CARDS_IN_A_COLUMN)
  const row = count % CARDS_IN_A_COLUMN
  return { x: (column + 1) * GAP.x, y: row * CARD.height + (row + 1) * GAP.y }
}

export interface NewDictationCard extends DictationContent {
  /** Of the units. */
  title: string[]
}

const creatorOf = (type: string, titleOf: (unitTitles: string[]) => string) =>
  async function createCard(fields: NewDictationCard): Promise<SaveRecord> {
    // The order of the spreads matters: later fields win, so the joined title replaces a list of
    // titles. Each call also uses up a place, whatever becomes of the record.
    const { materialInfo, settingInfo, unitsInfos, count, title } = fields
    return {
      ...ElementSaveInfoCreator(fields as SaveRecord),
      volume: INITIAL_VOLUME,
      materialInfo,
      settingInfo,
      unitsInfos,
      count,
      title: titleOf(title),
      ...CARD,
      ...nextPlace(serviceAccessor.stageService.getCurrSlideId()),
      _type: type,
    }
  }

export const dictationCardCreator = creatorOf('DictationCard', buildDictationTitle)
export const chineseDictationCardCreator = creatorOf('ChineseDictationCard', buildChineseDictationTitle)
