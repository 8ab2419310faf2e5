import { useEffect, useRef } from 'react'
import type { GlyphFit } from '../view/fitGlyph'
import { type AnimatedHanzi, StrokePainter } from './StrokePainter'
import type { StrokeRun } from './useStrokeRun'

const perStrokeDuration = 1000

interface AnimationProps {
  hanzi: AnimatedHanzi
  fit: GlyphFit
  run: StrokeRun
  onEnd(run: StrokeRun): void
}

/** Writes over the character, one stroke a second. */
export function HanziStrokeAnimation({ hanzi, fit, run, onEnd }: AnimationProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const painter = useRef<StrokePainter>()
  useEffect(() => {
    painter.current = new StrokePainter(canvas.current!, hanzi, fit)
  }, [hanzi, fit])

  useEffect(() => {
    const { first, last } = run
    let start: number | undefined
    const paint = (now: number) => {
      start ??= now
      const strokes = (now - start) / perStrokeDuration
      const stroke = Math.min(first + Math.floor(strokes), last)
      painter.current!.paint(stroke, Math.min(first + strokes - stroke, 1))
      if (first + strokes > last + 1) onEnd(run)
      else frame = requestAnimationFrame(paint)
    }
    let frame = requestAnimationFrame(paint)
    return () => cancelAnimationFrame(frame)
    // Each run is painted once.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [run])

  return <canvas ref={canvas} className="strokes" style={{ width: fit.svgWidth, height: fit.svgHeight }} />
}
