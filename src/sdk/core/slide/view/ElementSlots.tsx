import { createContext, Fragment, useContext, type ReactNode } from 'react'
import type { UtilSlot } from '../../../kernel/ids/slots'

export const ElementSlotsContext = createContext<readonly UtilSlot[]>([])

/**
 * Wraps an element with the slide's slots of the kind "elementHOC", the first one innermost. The slots come through
 * the context: a component composed anew for each change would mount every element again.
 */
export function ElementSlots({ id, children }: { id: string; children?: ReactNode }) {
  return useContext(ElementSlotsContext).reduce<ReactNode>(
    (content, { key, component: Slot, props }) =>
      Slot && (
        <Slot key={key} {...props} id={id}>
          {content}
        </Slot>
      ),
    <Fragment>{children}</Fragment>,
  )
}
