export type CanSelect<Item> = (item: Item, selectedKeys: string[]) => boolean

/** Which items are selected after a click with Shift: a range that ends at the clicked one. */
export function rangeShiftSelect<Item>(
  clickedKey: string,
  dataSource: Item[],
  selected: Item[],
  uniqueKey: (item: Item) => string,
  canSelect?: CanSelect<Item>,
): Item[] {
  const keys = dataSource.map(uniqueKey)
  const selectedKeys = selected.map(uniqueKey)
  const clicked = keys.indexOf(clickedKey)
  const places = selectedKeys.map((key) => keys.indexOf(key)).filter((place) => place >= 0)
  places.sort((a, b) => a - b)

  const [from, to] = findRange(clicked, places)
  const range = dataSource.slice(from, to + 1)
  return canSelect ? range.filter((item) => canSelect(item, selectedKeys)) : range
}

function findRange(clicked: number, places: number[]): [from: number, to: number] {
  if (places.length === 0) return [0, clicked]
  const [first, last] = [places[0], places[places.length - 1]]
  const isContiguous = places.every((place, index) => index === 0 || place - places[index - 1] <= 1)
  if (isContiguous) return clicked <= first ? [clicked, last] : [first, clicked]
  const before = places.findLast((place) => place < clicked)
  if (before !== undefined) return [before, clicked]
  return [clicked, places.find((place) => place > clicked) ?? clicked]
}
