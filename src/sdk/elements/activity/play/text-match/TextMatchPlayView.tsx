/*
 * Puts the reset and check buttons over the slide; dragging reaches the engine through
 * `useSlideGame`. This reset isn't silent, so it also deals the materials anew.
 */
import type { ActivityModel } from '../../ActivityModel'
import { ActivityPlayButtons } from '../ActivityPlayButtons'
import { SlideOverlay } from '../SlideOverlay'
import { useSlideGame } from '../useSlideGame'
import { TextMatchEngine } from './TextMatchEngine'

export function TextMatchPlayView({ model }: { model: ActivityModel }) {
  const game = useSlideGame(model, TextMatchEngine)
  return (
    <SlideOverlay>
      <ActivityPlayButtons activity={model} onReset={() => game.reset()} onCheck={() => game.check()} side="left" />
    </SlideOverlay>
  )
}
