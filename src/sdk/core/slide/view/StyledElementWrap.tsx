import type { ReactNode } from 'react'

/** A hidden element keeps its place and stays mounted. */
export function StyledElementWrap({ visible = true, children }: { visible?: boolean; children?: ReactNode }) {
  return <div style={{ visibility: visible ? 'unset' : 'hidden' }}>{children}</div>
}
