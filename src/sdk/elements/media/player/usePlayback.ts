import { useCallback, useLayoutEffect, useReducer, useSyncExternalStore } from 'react'
import type { MediaModel } from '../MediaModel'
import type { MediaPlayer } from './MediaPlayer'

/** The element's player, while there is one. */
export function useCurrentPlayer({ ctrlElement }: MediaModel): MediaPlayer | undefined {
  const subscribe = useCallback(
    (redraw: () => void) => {
      const subscription = ctrlElement.onPlayerChange(redraw)
      return () => subscription.dispose()
    },
    [ctrlElement],
  )
  return useSyncExternalStore(subscribe, ctrlElement.getPlayer)
}

/** Draws the view again whenever the player does something. */
export function usePlayback(player: MediaPlayer) {
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useLayoutEffect(() => {
    const subscription = player.onChange(redraw)
    return () => subscription.dispose()
  }, [player])
}
