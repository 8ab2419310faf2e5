import type { SaveRecord } from '../../kernel/base/SaveRecord'

const isGameItem = ({ _type }: SaveRecord) => _type === 'ActivityItem'

/**
 * Pupils move the items of a game, and the game hides them and takes their links. None of that is an edit: the items go
 * back as they were loaded, in their order, and the slide keeps its size.
 */
export function withoutPlay(slide: SaveRecord, loaded: SaveRecord | undefined): SaveRecord {
  const loadedElements: SaveRecord[] = loaded?.elements ?? []
  if (!loaded || !loadedElements.some(isGameItem)) return slide
  const elements: SaveRecord[] = slide.elements ?? []
  const present = new Map(elements.map((element) => [element.id, element]))
  const isNew = ({ id }: SaveRecord) => !loadedElements.some((element) => element.id === id)
  const kept = loadedElements.flatMap((element) => {
    const now = isGameItem(element) ? element : present.get(element.id)
    return now ? [now] : []
  })
  return { ...slide, width: loaded.width, height: loaded.height, elements: [...kept, ...elements.filter(isNew)] }
}
