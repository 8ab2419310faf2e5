import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { uuid } from '../../../kernel/utils/uuid'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import { defaultResourcePattern, type WordCardPayload } from '../wordContent'
import { wordCardWidth } from './cardSize'

/** The card takes the size of its content as soon as it is shown. */
const provisionalSize = { width: 340, height: 180 }

const ORDER_KEY = 'WordCardInsertOrder'
const ROWS = 5
const FIRST_PLACE: Point = { x: 96, y: 72 }
const STEP: Point = { x: 125, y: 75 }

/** The cards that each slide has got since the page was opened, deleted ones too, by the slides' model ids. */
function readInsertOrder(): Record<string, string[]> {
  try {
    return JSON.parse(sessionStorage.getItem(ORDER_KEY) ?? '{}') ?? {}
  } catch {
    // Only places depend on it.
    return {}
  }
}

/** Where the next card goes when the slide has got `count` already: column by column, and then from the start again. */
export function wordCardPlace(count: number, slideWidth: number): Point {
  if (count === 0) return FIRST_PLACE
  const freeWidth = slideWidth - 2 * FIRST_PLACE.x - wordCardWidth + STEP.x
  const places = ROWS * Math.max(Math.floor(freeWidth / STEP.x), 1)
  const place = count % places
  return {
    x: FIRST_PLACE.x + STEP.x * Math.floor(place / ROWS),
    y: FIRST_PLACE.y + STEP.y * (place % ROWS),
  }
}

function nextWordCardInsertPosition(cardId: string): Point {
  const slideId = serviceAccessor.stageService.getCurrSlideId()
  const order = readInsertOrder()
  const cards = order[slideId] ?? []
  sessionStorage.setItem(ORDER_KEY, JSON.stringify({ ...order, [slideId]: [...cards, cardId] }))
  return wordCardPlace(cards.length, serviceAccessor.slideService.getSize().width)
}

export async function englishWordCardCreator(word: WordCardPayload): Promise<SaveRecord> {
  const id = uuid()
  return {
    ...ElementSaveInfoCreator({ id }),
    ...provisionalSize,
    ...nextWordCardInsertPosition(id),
    ...word,
    pronounceSource: word.pronounceSource ?? {},
    isCollapsed: false,
    scaleRatio: 1,
    resourcePattern: defaultResourcePattern,
    _type: 'EnglishWordCard',
  }
}
