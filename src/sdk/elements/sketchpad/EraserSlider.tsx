import { useState, type PointerEvent } from 'react'
import { FontIcon } from '../../icons/FontIcon'
import { useService } from '../../kernel/di/useService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import './Sketchpad.css'

const BAR_WIDTH = 162
const KNOB_WIDTH = 35
const KNOB_OFFSET = 3
const TRAVEL = BAR_WIDTH - 2 * KNOB_OFFSET - KNOB_WIDTH
/** Further than this, letting go clears the slide's ink. */
const THRESHOLD = 0.9 * TRAVEL

/** Sliding the knob to the end wipes the slide, which a careless tap can't. */
export function EraserSlider({ setVisibility }: { setVisibility(isVisible: boolean): void }) {
  const sketchpadService = useService(ISketchpadService)
  const [drag, setDrag] = useState<{ from: number; distance: number }>()
  const distance = drag?.distance ?? 0
  const isFarEnough = distance > THRESHOLD

  const press = (event: PointerEvent<HTMLElement>) => {
    event.stopPropagation()
    event.currentTarget.setPointerCapture(event.pointerId)
    setDrag({ from: event.clientX, distance: 0 })
  }
  const move = ({ clientX }: PointerEvent) => {
    if (drag) setDrag({ ...drag, distance: Math.min(Math.max(clientX - drag.from, 0), TRAVEL) })
  }
  const release = () => {
    setDrag(undefined)
    if (!isFarEnough) return
    sketchpadService.clearAll()
    setVisibility(false)
  }

  return (
    <div className="orvu__eraser-container">
      <div className="orvu__eraser-bar">
        <div className="orvu__eraser-bar-text">{isFarEnough ? '松开清除笔迹' : '滑动清除笔迹'}</div>
        <div
          className="orvu__eraser-slider orvu__icon orvu__icon-right-outline"
          style={{
            transform: `translateX(${distance}px)`,
            transition: drag ? 'none' : 'transform 0.1s ease-out',
          }}
          onPointerDown={press}
          onPointerMove={move}
          onPointerUp={release}
          onPointerCancel={() => setDrag(undefined)}
        >
          <FontIcon name="right-open-outline" />
        </div>
      </div>
    </div>
  )
}
