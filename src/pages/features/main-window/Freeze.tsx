import { Suspense, useEffect, useState, type ReactNode } from 'react'

const never = new Promise<never>(() => {})

function Frozen(): ReactNode {
  throw never
}

/** Hides its content and lets it rest: what changes meanwhile is drawn when it is shown again. */
export function Freeze({ isFrozen, children }: { isFrozen: boolean; children: ReactNode }) {
  const [isMounted, setMounted] = useState(false)
  // Content that has never been drawn would not load what it needs.
  // eslint-disable-next-line react/set-state-in-effect
  useEffect(() => setMounted(true), [])
  return (
    <Suspense fallback={null}>
      {isFrozen && isMounted && <Frozen />}
      {children}
    </Suspense>
  )
}
