import { useEffect, useState } from 'react'
import type { ActivityModel } from '../ActivityModel'
import { followItems, type SlideGame } from './SlideGame'
import { settleItems } from './slideItems'

type GameClass<Game> = new (activity: ActivityModel, slideId: string) => Game

/** Plays the activity for as long as its view is shown. How far it has come is kept in its model and in the items. */
export function useSlideGame<Game extends SlideGame>(activity: ActivityModel, GameOfKind: GameClass<Game>): Game {
  const { ctrlElement } = activity
  const slideId = ctrlElement.getSlideId()
  const [game] = useState(() => new GameOfKind(activity, slideId))
  useEffect(() => {
    game.begin?.()
    const following = followItems(game, slideId)
    const resetting = ctrlElement.onReset(() => game.reset({ isSilent: true }))
    return () => {
      following.dispose()
      resetting.dispose()
      game.end()
      settleItems(slideId)
    }
  }, [game, ctrlElement, slideId])
  return game
}
