/*
 * Shows either the answers or the buttons of a sorting game above its slide. The buttons wait for
 * the slide to be in place, the answers don't.
 */
import type { ActivityModel } from '../../ActivityModel'
import { ActivityPlayButtons } from '../ActivityPlayButtons'
import { SlideOverlay, useIsSlideInPlace } from '../SlideOverlay'
import { useSlideGame } from '../useSlideGame'
import { ClassifyAnswerBoard } from './ClassifyAnswerBoard'
import { ClassifyEngine } from './ClassifyEngine'

export function ClassifyPlayView({ model }: { model: ActivityModel }) {
  const game = useSlideGame(model, ClassifyEngine)
  const isInPlace = useIsSlideInPlace()
  // The flag alone is enough, so an activity may open with its answers without having been played.
  const isFinished = model.data.get('status') === 'FINISH' || model.data.get('answerBoxVisibility')
  const reset = () => game.reset()
  return (
    <SlideOverlay>
      {isFinished && <ClassifyAnswerBoard activity={model} categories={game.categories} onReset={reset} />}
      {!isFinished && isInPlace && <ActivityPlayButtons activity={model} onReset={reset} />}
    </SlideOverlay>
  )
}
