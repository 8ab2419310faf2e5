import { type ReactNode, useCallback } from 'react'
import { ChildWindowManager } from '../ChildWindowManager'

/** The root of the host page; windows drawn inside the page move within it. */
export function ChildWindowContainer({ children }: { children?: ReactNode }) {
  const handOver = useCallback((root: HTMLDivElement | null) => {
    if (root) ChildWindowManager.getInstance().setRoot(root)
  }, [])
  return (
    <div id="mixWindowContainer" ref={handOver} style={{ position: 'relative', width: '100vw', height: '100vh' }}>
      {children}
    </div>
  )
}
