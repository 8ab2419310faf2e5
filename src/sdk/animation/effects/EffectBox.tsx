import { useLayoutEffect, useRef, type ComponentType } from 'react'
import { useService } from '../../kernel/di/useService'
import type { EffectProps } from '../../kernel/effects/effectRegistries'
import { ticksToSeconds } from '../../kernel/effects/ticks'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { Animation } from '../records/AnimationSaveInfoParser'
import type { ElementEffect } from './elementEffects'
import { measureElement } from './elementMeasures'
import './effects.css'

/** The view of an effect: one box that fills the element's and carries the effect's style. */
export function effectView(effect: ElementEffect): ComponentType<EffectProps> {
  return function EffectBox({ animationData, status, run, children }) {
    const box = useRef<HTMLDivElement>(null)
    const measure = useElementMeasures()
    const animation = animationData as Animation
    const styleOf = {
      playing: () => ({
        ...effect.playing(measure(animation), animation),
        animationDuration: `${ticksToSeconds(animation.duration)}s`,
      }),
      reset: () => effect.reset,
      end: () => effect.end?.(animation, () => measure(animation)),
      empty: () => undefined,
    }

    // A repeated animation that didn't rest between two runs would otherwise stay at the end of the first.
    useLayoutEffect(() => {
      for (const playing of box.current!.getAnimations?.() ?? []) playing.currentTime = 0
    }, [run])

    return (
      <div ref={box} className="orvu-effect" style={styleOf[status]()}>
        {children}
      </div>
    )
  }
}

function useElementMeasures() {
  const models = useService(IModelService)
  const slides = useService(ISlideService)
  return (animation: Animation) => {
    const element = models.getModelSync(animation.targetId!)!
    return measureElement(element, slides.getSize(element.ctrlElement.getSlideId()))
  }
}
