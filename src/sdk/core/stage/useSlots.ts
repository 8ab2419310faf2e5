import { useState } from 'react'
import type { UtilSlot } from '../../kernel/ids/slots'

/**
 * The utility slots of one kind. The list stays the same one until a slot of that kind comes, goes or is updated, so
 * that views which hang on it needn't draw again.
 */
export function useSlots(all: readonly UtilSlot[], type: string): readonly UtilSlot[] {
  const slots = all.filter((slot) => slot.type === type)
  const [known, setKnown] = useState(slots)
  if (isSame(slots, known)) return known
  setKnown(slots)
  return slots
}

function isSame(slots: readonly UtilSlot[], known: readonly UtilSlot[]) {
  return (
    slots.length === known.length &&
    slots.every(({ key, update }, index) => key === known[index].key && update === known[index].update)
  )
}
