/*
 * Shows the buttons of a gap-filling game above its slide, once that is in place. Unlike a sorting
 * game it has a check, and no board of answers.
 */
import type { ActivityModel } from '../../ActivityModel'
import { ActivityPlayButtons } from '../ActivityPlayButtons'
import { SlideOverlay, useIsSlideInPlace } from '../SlideOverlay'
import { useSlideGame } from '../useSlideGame'
import { GapFillingEngine } from './GapFillingEngine'

export function GapFillingPlayView({ model }: { model: ActivityModel }) {
  const game = useSlideGame(model, GapFillingEngine)
  const isInPlace = useIsSlideInPlace()
  return (
    <SlideOverlay>
      {isInPlace && <ActivityPlayButtons activity={model} onReset={() => game.reset()} onCheck={() => game.check()} />}
    </SlideOverlay>
  )
}
