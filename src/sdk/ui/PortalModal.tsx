import { useLayoutEffect, useState, type ReactNode } from 'react'
import { createPortal } from 'react-dom'

/** Draws its children at the end of the page, in a container that all with the same id share. */
export function PortalModal({ id, children }: { id: string; children?: ReactNode }) {
  const [place] = useState(() => document.createElement('div'))

  useLayoutEffect(() => {
    let container = document.getElementById(id)
    if (!container) {
      container = document.createElement('div')
      container.id = id
      document.body.append(container)
    }
    container.append(place)
    return () => {
      place.remove()
      if (container.childElementCount === 0) container.remove()
    }
  }, [id, place])

  return createPortal(children, place)
}
