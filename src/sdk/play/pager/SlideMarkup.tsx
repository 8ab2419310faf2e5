import type { CSSProperties } from 'react'

interface SlideMarkupProps {
  /** Comes from the SDK's own views. */
  html: string
  style: CSSProperties
}

/** A slide to look at: neither the pointer nor the keyboard reaches what is on it. */
export function SlideMarkup({ html, style }: SlideMarkupProps) {
  // React has no property for it yet.
  const inert = { inert: '' }
  return <div {...inert} style={style} dangerouslySetInnerHTML={{ __html: html }} />
}
