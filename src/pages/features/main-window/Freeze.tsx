import { memo, type ReactNode } from 'react'
import { FrozenContext } from '@pages/stores'

const Resting = memo(
  ({ children }: { isFrozen: boolean; children: ReactNode }) => children,
  (_, { isFrozen }) => isFrozen,
)

/**
 * Hides its content and lets it rest: what changes meanwhile in the stores is drawn when it is shown again. Its elements
 * stay where they are, as late callbacks may still use them. A suspended page would lose them.
 */
export const Freeze = ({ isFrozen, children }: { isFrozen: boolean; children: ReactNode }) => (
  <FrozenContext.Provider value={isFrozen}>
    <div style={{ display: isFrozen ? 'none' : 'contents' }}>
      <Resting isFrozen={isFrozen}>{children}</Resting>
    </div>
  </FrozenContext.Provider>
)
