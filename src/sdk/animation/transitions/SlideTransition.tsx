import type { CSSProperties, ReactNode } from 'react'
import type { TransitionProps } from '../../kernel/effects/effectRegistries'
import { ticksToSeconds } from '../../kernel/effects/ticks'
import { findSlide } from '../players/slideTransition'
import { slideMotions } from './slideMotions'
import { SquaresWireSurface } from './SquaresWireSurface'
import './transitions.css'

/**
 * Both slides while a transition plays, else only the one that has arrived. All transitions share this view, and each
 * slide keeps its box: a slide that changes from one role to the other stays mounted, and its films play on.
 */
export function SlideTransition({
  animationData,
  direction,
  status,
  slideId,
  lastSlideId,
  getLastSlideRender,
  children,
}: TransitionProps) {
  const motion = slideMotions[String(animationData.transitionKey)]
  const { leaving, arriving } = motion?.[direction] ?? {}
  const isPlaying = status === 'playing' && motion !== undefined
  const styleOf = (keyframes: string | undefined): CSSProperties => ({
    animationName: keyframes,
    animationDuration: `${ticksToSeconds(animationData.duration)}s`,
    maskImage: keyframes && motion?.mask,
  })
  const arrivingStyle = motion?.isCovered ? { opacity: 0 } : styleOf(arriving)
  // The arriving slide stands first: by their ids, others find the slide that is the current one.
  const slides: [id: string | undefined, className: string, style: CSSProperties | undefined, content: ReactNode][] = [
    [slideId, isPlaying ? 'orvu-arriving-slide' : '', isPlaying ? arrivingStyle : undefined, children],
  ]
  if (isPlaying && lastSlideId && lastSlideId !== slideId) {
    const leavingStyle = styleOf(leaving)
    // What a slide of another form doesn't cover would be gone with a jerk.
    if (!leaving && aspectRatioOf(lastSlideId) !== aspectRatioOf(slideId)) leavingStyle.animationName = 'pageFadeOut'
    slides.push([lastSlideId, 'orvu-leaving-slide', leavingStyle, getLastSlideRender()])
  }
  return (
    <div className={isPlaying ? 'orvu-slide-transition' : undefined}>
      {slides.map(([id, className, style, content]) => (
        <div key={id} className={className} style={style}>
          {content}
        </div>
      ))}
      {isPlaying && motion.isCovered && slideId && <SlideCover slideId={slideId} />}
    </div>
  )
}

const aspectRatioOf = (slideId?: string) => slideId && findSlide(slideId)?.ctrlSlide.getAspectRatio()

function SlideCover({ slideId }: { slideId: string }) {
  const { color } = findSlide(slideId)?.data.getIn('background') ?? {}
  return (
    <SquaresWireSurface color={color ?? '#fff'} style={{ top: 0, left: 0, zIndex: 2, width: '100%', height: '100%' }} />
  )
}
