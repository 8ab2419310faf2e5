import { useLayoutEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react'
import { createPortal } from 'react-dom'

interface ShadowRootHostProps {
  hostStyle?: CSSProperties
  onClick?(): void
  children?: ReactNode
}

/** Keeps the styles of a slide's markup and those of the page apart. */
export function ShadowRootHost({ hostStyle, onClick, children }: ShadowRootHostProps) {
  const host = useRef<HTMLDivElement>(null)
  const [shadowRoot, setShadowRoot] = useState<ShadowRoot>()
  useLayoutEffect(() => {
    setShadowRoot(host.current!.shadowRoot ?? host.current!.attachShadow({ mode: 'open' }))
  }, [])
  return (
    <div ref={host} style={hostStyle} onClick={onClick}>
      {shadowRoot && createPortal(children, shadowRoot)}
    </div>
  )
}
