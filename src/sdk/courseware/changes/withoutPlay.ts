import type { SaveRecord } from '../../kernel/base/SaveRecord'

/** Items of games, and elements that are a whole page. */
const playedTypes = ['ActivityItem', 'ClassicalWorkElement', 'VocabularyPage']

const isPlayed = ({ _type }: SaveRecord) => playedTypes.includes(_type!)

/**
 * Pupils move the items of a game, and the game hides them and takes their links. They uncover the hidden words of a poem
 * and open its explanations. None of that is an edit: these elements go back as they were loaded, in their order, and the
 * slide keeps its size.
 */
export function withoutPlay(slide: SaveRecord, loaded: SaveRecord | undefined): SaveRecord {
  const loadedElements: SaveRecord[] = loaded?.elements ?? []
  if (!loaded || !loadedElements.some(isPlayed)) return slide
  const elements: SaveRecord[] = slide.elements ?? []
  const present = new Map(elements.map((element) => [element.id, element]))
  const isNew = ({ id }: SaveRecord) => !loadedElements.some((element) => element.id === id)
  const kept = loadedElements.flatMap((element) => {
    const now = isPlayed(element) ? element : present.get(element.id)
    return now ? [now] : []
  })
  return { ...slide, width: loaded.width, height: loaded.height, elements: [...kept, ...elements.filter(isNew)] }
}
