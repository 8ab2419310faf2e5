/*
 * Wraps the stage's current slide in the view registered for its transition. One hook keeps the
 * last change that the animation service reported, the other the slide drawn now and the one
 * before it. Together they let the slide that leaves be drawn from content already at hand.
 */
import { useLayoutEffect, useState, type ReactNode } from 'react'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { updateBatcher } from '../../kernel/container/updateBatcher'
import { useService } from '../../kernel/di/useService'
import { slideTransitionRegistry } from '../../kernel/effects/effectRegistries'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IStageService } from '../../kernel/ids/IStageService'
import { noTransition } from '../players/slideTransition'
import type { SlideTransitionChange } from '../players/SlideTransitionPlayer'

/**
 * Holds until the service reports its first change, so the slide is simply shown.
 */
const atRest: SlideTransitionChange = {
  animationData: noTransition,
  lastSlideId: '',
  status: 'reset',
  direction: 'next',
}

/** Stands around the stage's current slide and draws the transitions that lead to it. */
export function SlideTransitionHost({ children }: { children?: ReactNode }) {
  const { animationData, lastSlideId, status, direction } = useTransitionChange()
  const { current, previous } = useStageSlides(children)
  // A key without a view falls back to None, which registerSlideTransitions always enters.
  const Transition = (slideTransitionRegistry[animationData.transitionKey] ?? slideTransitionRegistry.None)!
  const getLastSlideRender = () => {
    if (!lastSlideId) return null
    // Going from A to B, A was drawn before and its content is used again. If the stage opened at
    // B, nothing came before, and a preview has to draw A in a container of its own.
    if (lastSlideId === previous?.slideId) return previous.content
    return <ElementContainer key={lastSlideId} id={lastSlideId} type="Slide" />
  }
  return (
    <Transition
      animationData={{ ...animationData }}
      direction={direction}
      status={status}
      slideId={current.slideId}
      lastSlideId={lastSlideId}
      getLastSlideRender={getLastSlideRender}
    >
      {current.content}
    </Transition>
  )
}

function useTransitionChange() {
  const animationService = useService(IAnimationService)
  const [change, setChange] = useState(atRest)
  useLayoutEffect(() => {
    // Drawn together with the stage, which is about to show the other slide.
    const subscription = animationService.onSlideAniChange((next) => updateBatcher.push(() => setChange(next)))
    return () => subscription.dispose()
  }, [animationService])
  return change
}

interface StageSlide {
  slideId: string
  content: ReactNode
}

/** The slide as the stage draws it, and the one that it drew before. */
function useStageSlides(content: ReactNode): { current: StageSlide; previous?: StageSlide } {
  const stageService = useService(IStageService)
  const currentSlide = (): StageSlide => ({ slideId: stageService.getCurrSlideId(), content })
  const [slides, setSlides] = useState<{ current: StageSlide; previous?: StageSlide }>(() => ({
    current: currentSlide(),
  }))
  // New content is the sign that the stage has drawn again. Until then the old pair stays, even if
  // the stage already names another slide.
  if (slides.current.content === content) return slides
  const current = currentSlide()
  const isSame = current.slideId === slides.current.slideId
  // When B is drawn again after A, the slide before it is still A.
  const next = { current, previous: isSame ? slides.previous : slides.current }
  // Setting state while rendering makes React render again at once. The check above then finds
  // equal content, which ends the loop.
  setSlides(next)
  return next
}
