import { memo } from 'react'
import type { UtilSlot } from '../../kernel/ids/slots'

/** Draws a utility slot, and again only when the slot was updated. */
export const UtilSlotView = memo(
  function UtilSlotView({ data: { component: Slot, props } }: { data: UtilSlot }) {
    return Slot ? <Slot {...props} /> : null
  },
  (before, after) => before.data.update === after.data.update,
)
