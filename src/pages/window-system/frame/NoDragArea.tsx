import type { HTMLAttributes, SyntheticEvent } from 'react'

const keepInside = (event: SyntheticEvent) => event.stopPropagation()

/** A region inside a drag area that does not move the window. */
export function NoDragArea({ className = '', ...props }: HTMLAttributes<HTMLDivElement>) {
  return <div {...props} className={`noDrag ${className}`.trim()} onPointerDown={keepInside} onPointerUp={keepInside} />
}
