/*
 * Puts its children into the layer of the slide by a portal, while they stay in the React tree of
 * their caller. A hidden marker finds that layer after the first render, so the children mount one
 * render later. A separate hook follows the animation of the slide, so that callers can wait for
 * its end.
 */
import { useCallback, useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore, type ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { useService } from '../../../kernel/di/useService'
import { IAnimationService } from '../../../kernel/ids/IAnimationService'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import './SlideOverlay.css'

/** Lies over all elements of its slide, and is scaled with them. */
export function SlideOverlay({ children }: { children?: ReactNode }) {
  const marker = useRef<HTMLSpanElement>(null)
  const [slide, setSlide] = useState<Element | null>(null)
  // Until this has run, and where no ancestor has the class, `slide` is null and nothing is drawn.
  useLayoutEffect(() => setSlide(marker.current!.closest('.orvu-slide-layer')), [])
  return (
    <>
      <span ref={marker} hidden />
      {slide && createPortal(<Overlay>{children}</Overlay>, slide)}
    </>
  )
}

function Overlay({ children }: { children?: ReactNode }) {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // The slide would select elements, or turn the page.
    const keep = { handler: (event: Event) => event.stopPropagation() }
    return bindEvents(box.current!, { mousedown: keep, touchstart: keep, touchmove: keep })
  }, [])
  return (
    <div ref={box} className="orvu-activity-overlay">
      {children}
    </div>
  )
}

/** False while the slide is still on its way in. */
export function useIsSlideInPlace(): boolean {
  const { slidePlayer } = useService(IAnimationService)
  // Kept the same between renders, as a new function would make React subscribe again each time.
  const subscribe = useCallback(
    (onChange: () => void) => {
      const subscription = slidePlayer.onSlideAniChange(onChange)
      return () => subscription.dispose()
    },
    [slidePlayer],
  )
  return useSyncExternalStore(subscribe, () => !slidePlayer.getIsSlideAniPlaying())
}
