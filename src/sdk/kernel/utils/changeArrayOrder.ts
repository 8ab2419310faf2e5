/**
 * Moves the given ids by `offset` places towards the end. The others close up and keep their order. Where nothing can
 * move, the answer is the list itself.
 */
export function changeArrayOrder(
  list: readonly string[],
  moving: readonly string[],
  offset: number,
): readonly string[] {
  const step = Math.max(-list.length, Math.min(list.length, offset))
  const moved = new Set(moving)
  const places: (string | undefined)[] = []
  list.forEach((id, index) => {
    if (!moved.has(id)) return
    let place = Math.max(0, index + step)
    while (places[place] !== undefined) place++
    places[place] = id
  })
  let free = 0
  for (const id of list) {
    if (moved.has(id)) continue
    while (places[free] !== undefined) free++
    places[free] = id
  }
  const order = places.filter((id) => id !== undefined)
  return order.every((id, index) => id === list[index]) ? list : order
}
