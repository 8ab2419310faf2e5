import { isKeyedNode } from '../../save-info/unknownFields'
import { isSame } from './isSame'

/** Which item of one list an item of another one comes from; nothing for a new one. */
export type Origins = (number | undefined)[]

const kindOf = (item: unknown) => (isKeyedNode(item) ? (Object.keys(item)[0] ?? '') : '')

/** Its kind and id. Nothing for items that have no id, such as the runs of a text. */
export function identityOf(item: unknown): string | undefined {
  const kind = kindOf(item)
  const content = kind && (item as Record<string, unknown>)[kind]
  if (!isKeyedNode(content)) return undefined
  // Our models sort the branches of a mind map by side, so their order doesn't tell which is which.
  const id = content.Id || content.NodeId
  return id && typeof id !== 'object' ? `${kind} ${id}` : undefined
}

/** Items that share an id are told apart by their order. */
function identitiesOf(list: unknown[]): (string | undefined)[] {
  const seen = new Map<string, number>()
  return list.map((item) => {
    const identity = identityOf(item)
    if (!identity) return undefined
    const count = seen.get(identity) ?? 0
    seen.set(identity, count + 1)
    return `${identity} ${count}`
  })
}

function pairByIdentity(list: unknown[], earlier: unknown[]): Origins {
  const places = new Map(identitiesOf(earlier).map((identity, place) => [identity, place]))
  return identitiesOf(list).map((identity) => identity && places.get(identity)) as Origins
}

function restOf(list: unknown[], taken: ReadonlySet<unknown>): Map<string, number[]> {
  const rest = new Map<string, number[]>()
  list.forEach((item, place) => {
    if (taken.has(place)) return
    const places = rest.get(kindOf(item))
    if (places) places.push(place)
    else rest.set(kindOf(item), [place])
  })
  return rest
}

interface StoredPairs {
  origins: Origins
  /** Places of stored items that nobody read. */
  unread: Set<number>
  /** Places of written items that our models have added, such as the missing cells of a table. */
  completed: Set<number>
}

/** Which stored item each item of our writer's form stands for. */
export function pairWithStored(written: unknown[], stored: unknown[]): StoredPairs {
  const origins = pairByIdentity(written, stored)
  const unread = new Set<number>()
  const completed = new Set<number>()
  const rest = restOf(stored, new Set(origins))
  const writtenRest = restOf(
    written,
    new Set(origins.flatMap((origin, place) => (origin === undefined ? [] : [place]))),
  )
  for (const [kind, places] of rest) if (!writtenRest.has(kind)) for (const place of places) unread.add(place)
  for (const [kind, writtenPlaces] of writtenRest) {
    const places = rest.get(kind) ?? []
    // When some of a kind were read and others not, nothing tells which; those that were written stand for all.
    if (writtenPlaces.length < places.length) continue
    places.forEach((place, index) => (origins[writtenPlaces[index]] = place))
    for (const place of writtenPlaces.slice(places.length)) completed.add(place)
  }
  return { origins, unread, completed }
}

/** Items without an id are the same ones as long as they are equal, from both ends; in between they count in order. */
export function pairWithEarlier(list: unknown[], earlier: unknown[]): Origins {
  const origins = pairByIdentity(list, earlier)
  const isFree = (item: unknown) => identityOf(item) === undefined
  const places = [...list.keys()].filter((place) => isFree(list[place]))
  const earlierPlaces = [...earlier.keys()].filter((place) => isFree(earlier[place]))
  const pair = (place: number, earlierPlace: number) => void (origins[place] = earlierPlace)
  const isPair = (place?: number, earlierPlace?: number) =>
    place !== undefined && earlierPlace !== undefined && isSame(list[place], earlier[earlierPlace])
  while (isPair(places[0], earlierPlaces[0])) pair(places.shift()!, earlierPlaces.shift()!)
  while (isPair(places.at(-1), earlierPlaces.at(-1))) pair(places.pop()!, earlierPlaces.pop()!)
  places.forEach((place, index) => {
    const earlierPlace = earlierPlaces[index]
    if (earlierPlace !== undefined && kindOf(list[place]) === kindOf(earlier[earlierPlace])) pair(place, earlierPlace)
  })
  return origins
}
