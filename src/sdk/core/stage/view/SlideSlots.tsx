import type { ReactNode } from 'react'
import type { UtilSlot } from '../../../kernel/ids/slots'

/** Wraps the slide with the stage's slots of the kind "slideHOC", the first one innermost. */
export function SlideSlots({ slots, children }: { slots: readonly UtilSlot[]; children?: ReactNode }) {
  return (
    <>
      {slots.reduce<ReactNode>(
        (content, { key, component: Slot, props }) => (
          <Slot key={key} {...props}>
            {content}
          </Slot>
        ),
        children,
      )}
    </>
  )
}
