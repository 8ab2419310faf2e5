import { Button, Input } from 'antd'
import { isEqual } from 'lodash-es'
import { useEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { recordStep } from '../../editing/history/recordStep'
import { useService } from '../../kernel/di/useService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISlideService, SlideZoomRatio } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { RunningPlay } from '../../startup/initOrvuPlay'
import { useShown } from '../useRedrawOn'

const ZOOM_STEP = 0.25

/** Below the slide: its notes, and how large it is drawn. */
export function StageBar({ play }: { play: RunningPlay }) {
  const { stage, history } = play
  const bar = useStageAbove(play)
  const slides = useService(ISlideService)
  const [isOpen, setOpen] = useState(false)
  const { slideId, note } = useShown(
    () => ({ slideId: stage.getCurrSlideId(), note: slides.getSlideNote() }),
    stage.onSlideSwitch,
    history.onSlideActionChange,
  )
  useSlideFitted()
  const toggleNote = () => {
    flushSync(() => setOpen(!isOpen))
    bar.current!.querySelector('textarea')?.focus()
  }
  const zoom = useShown(() => slides.getSlideZoom(), slides.onSlideZoomChange)
  const change = (step: number) =>
    slides.setSlideZoom(Math.min(Math.max(zoom + step, SlideZoomRatio.TWENTY_FIVE), SlideZoomRatio.FOUR))
  return (
    <footer ref={bar} className="workbench-bar">
      {isOpen && <SlideNote key={slideId} />}
      <div>
        <Button type="text" aria-expanded={isOpen} onClick={toggleNote}>
          备注{note && !isOpen ? ' ●' : ''}
        </Button>
        <span />
        <Button type="text" aria-label="缩小" onClick={() => change(-ZOOM_STEP)}>
          −
        </Button>
        <output>{Math.round(zoom * 100)}%</output>
        <Button type="text" aria-label="放大" onClick={() => change(ZOOM_STEP)}>
          +
        </Button>
        <Button type="text" onClick={() => slides.setSlideZoom(SlideZoomRatio.AUTO)}>
          适应
        </Button>
      </div>
    </footer>
  )
}

/** The stage ends where the bar begins, which grows with the notes. */
function useStageAbove(play: RunningPlay) {
  const bar = useRef<HTMLElement>(null)
  useEffect(() => {
    const { container } = play
    const makeRoom = () => {
      container.style.bottom = `${bar.current!.offsetHeight}px`
      const { width, height } = container.getBoundingClientRect()
      play.resize({ width, height })
    }
    const observer = new ResizeObserver(makeRoom)
    observer.observe(bar.current!)
    return () => observer.disconnect()
  }, [play])
  return bar
}

/** Slides of another size are fitted to the window, also those that undo brings back. */
function useSlideFitted() {
  const slides = useService(ISlideService)
  const stage = useService(IStageService)
  const { width, height } = useShown(() => stage.getSlideOriginSize(), useService(IHistoryService).onSlideActionChange)
  const fitted = useRef({ width, height })
  useEffect(() => {
    if (isEqual(fitted.current, { width, height })) return
    fitted.current = { width, height }
    slides.setSlideZoom(SlideZoomRatio.AUTO, true)
  }, [slides, width, height])
}

/** What was typed makes one undo step. */
function SlideNote() {
  const slides = useService(ISlideService)
  // Read here, as who saves goes on writing at once in what was just taken over.
  const note = slides.getSlideNote()
  const [typed, setTyped] = useState<string>()
  const finish = () => {
    if (typed !== undefined && typed !== note) recordStep(() => slides.setSlideNote(typed))
    setTyped(undefined)
  }
  return (
    <Input.TextArea
      aria-label="备注"
      placeholder="写给自己的备注，播放时学生看不到"
      autoSize={{ minRows: 3, maxRows: 6 }}
      value={typed ?? note}
      onChange={({ target }) => setTyped(target.value)}
      onBlur={finish}
    />
  )
}
