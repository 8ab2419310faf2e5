import type { CSSProperties, ReactNode } from 'react'

// Browsers draw a small box for the filter of a shadow that is only invisible, so it is transparent too.
const hidden: CSSProperties = { visibility: 'hidden', opacity: 0 }

/** A hidden element keeps its place and stays mounted. */
export function StyledElementWrap({ visible = true, children }: { visible?: boolean; children?: ReactNode }) {
  return <div style={visible ? undefined : hidden}>{children}</div>
}
