/** Moves the listed ids by `offset` places; what is moved past an end lines up there. */
export function changeArrayOrder(list: readonly string[], moving: readonly string[], offset: number): string[] {
  const steps = Math.max(-list.length, Math.min(offset, list.length))
  const isMoving = new Set(moving)
  const places: string[] = []
  list.forEach((id, index) => {
    if (!isMoving.has(id)) return
    let place = Math.max(0, index + steps)
    while (places[place] !== undefined) place++
    places[place] = id
  })
  const others = list.filter((id) => !isMoving.has(id))
  for (let place = 0; others.length > 0; place++) places[place] ??= others.shift()!
  return places.filter((id) => id !== undefined)
}
