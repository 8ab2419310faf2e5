import { useLayoutEffect, useReducer } from 'react'
import type { MediaPlayer } from './MediaPlayer'

/** Draws the view again whenever the player does something. */
export function usePlayback(player: MediaPlayer) {
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useLayoutEffect(() => {
    const subscription = player.onChange(redraw)
    return () => subscription.dispose()
  }, [player])
}
