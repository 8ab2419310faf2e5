import { forwardRef } from 'react'
import { Spin } from './Spin'

/** Where the SDK draws. */
export const PlayerStage = forwardRef<HTMLDivElement, { isLoading: boolean }>(function PlayerStage({ isLoading }, ref) {
  return (
    <div className="player-content">
      {isLoading && (
        <div className="player-loading">
          <Spin />
        </div>
      )}
      <div ref={ref} className="player-stage" />
    </div>
  )
})
