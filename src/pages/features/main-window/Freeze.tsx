import { memo, type ReactNode, useEffect, useState } from 'react'
import { FrozenContext } from '@pages/stores'

const Resting = memo(
  ({ children }: { isFrozen: boolean; children: ReactNode }) => children,
  (_, { isFrozen }) => isFrozen,
)

/**
 * Hides its content and lets it rest: what changes meanwhile in the stores is drawn when it is shown again. Its elements
 * stay where they are, as late callbacks may still use them. A suspended page would lose them.
 */
export function Freeze({ isFrozen, children }: { isFrozen: boolean; children: ReactNode }) {
  const [hasCaughtUp, setCaughtUp] = useState(!isFrozen)
  // The effects of the content come first, and with them its news.
  // eslint-disable-next-line react/set-state-in-effect
  useEffect(() => setCaughtUp(!isFrozen), [isFrozen])
  return (
    <FrozenContext.Provider value={isFrozen}>
      <div style={{ display: isFrozen || !hasCaughtUp ? 'none' : 'contents' }}>
        <Resting isFrozen={isFrozen}>{children}</Resting>
      </div>
    </FrozenContext.Provider>
  )
}
