/*
 * Starts one animation per stroke at once and lets delays put them in order, then calls onEnd
 * after a pause, or earlier when the page's visibility changes.
 */
import { sum } from 'lodash-es'
import { useEffect, useRef } from 'react'
import { PEN_WIDTH, type Letter } from '../letters'

const DRAWING_MS = 2000
/** The finished letter stays for a while. */
const SHOWN_MS = 2000

/** Writes the letter in red, stroke after stroke. */
export function PinyinStrokeAnimation({ letter: { strokes }, onEnd }: { letter: Letter; onEnd(): void }) {
  const drawing = useRef<SVGGElement>(null)
  // Holds the latest callback, so that a new function on each render doesn't restart the drawing.
  const end = useRef(onEnd)
  useEffect(() => {
    end.current = onEnd
  })
  useEffect(() => {
    const paths = [...drawing.current!.children] as SVGPathElement[]
    const lengths = paths.map((path) => path.getTotalLength())
    // Time is shared out by length: strokes of 30 and 70 get 20 ms per unit, so the second waits
    // 600 ms and takes 1400.
    const msPerPixel = DRAWING_MS / sum(lengths)
    // The backwards fill keeps a stroke hidden during its delay.
    for (const [index, path] of paths.entries())
      path.animate(
        { strokeDashoffset: ['1.01', '0'] },
        {
          delay: sum(lengths.slice(0, index)) * msPerPixel,
          duration: lengths[index] * msPerPixel,
          fill: 'backwards',
        },
      )
    const hide = () => end.current()
    const timer = setTimeout(hide, DRAWING_MS + SHOWN_MS)
    document.addEventListener('visibilitychange', hide)
    return () => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', hide)
    }
  }, [strokes])
  return (
    <g ref={drawing} className="drawing" stroke="#f00" strokeWidth={PEN_WIDTH}>
      {strokes.map((stroke) => (
        <path key={stroke} d={stroke} pathLength={1} strokeDasharray="1 2" />
      ))}
    </g>
  )
}
