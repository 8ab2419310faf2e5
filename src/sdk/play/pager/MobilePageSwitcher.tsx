import { useEffect, useState, type CSSProperties, type TouchEvent } from 'react'
import type { StageToolServiceApi } from '../../kernel/ids/IStageToolService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import { useStageTool } from '../stage-tool/StageToolContext'
import { useStageSize } from '../stage-tool/useStageSize'
import './MobilePager.css'
import { mobileSizes } from './mobileSizes'
import { MobileThumbnailStrip } from './MobileThumbnailStrip'

const ARROWS = '.orvu-box-m-left, .orvu-box-m-right'

/** The pager on phones and tablets: two arrows, and a strip of thumbnails that slides in from the edge. */
export function MobilePageSwitcher() {
  const { serviceApi } = useStageTool()
  const stage = useStageSize()
  const { isPortrait, shorterSide, base, scale, strip } = mobileSizes(stage)
  const [isOpen, setOpen] = useStrip()
  const current = serviceApi.getCurrentSlideIndex()

  const pick = (slideIndex: number) => {
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    serviceApi.goto(slideIndex)
  }
  const look = isPortrait
    ? {
        name: '-m',
        buttons: {
          transform: `scale(${scale}) translateX(-50%)`,
          top: -62 * scale,
          borderRadius: 0.058 * stage.width,
        },
        strip: { height: strip * 0.6, bottom: isOpen ? 0 : -strip * 0.6, paddingLeft: 0.032 * stage.width },
        inner: { width: shorterSide - 0.032 * stage.width, marginTop: strip * 0.098 },
      }
    : {
        name: '-m-v',
        buttons: {
          transform: `scale(${scale}) translateY(-50%)`,
          borderRadius: 0.029 * stage.width,
          margin: `${0.025 * base}px 0`,
          right: 0.07 * base * scale,
        },
        strip: { width: strip, right: isOpen ? 0 : -strip, paddingTop: strip * 0.13 },
        inner: { height: shorterSide - strip * 0.13 },
      }

  return (
    <div id="slideToolPagerSlot">
      <div id="pageSwitcherBox" className={`orvu-pageswitcher ${isPortrait ? 'orvu-pageswitcher-m' : ''}`}>
        <SwitcherButtons
          api={serviceApi}
          isPortrait={isPortrait}
          base={base}
          stageWidth={stage.width}
          className={`orvu-pageswitcher-box${look.name}`}
          style={look.buttons}
          onOpen={() => setOpen(true)}
        />
        <div id={isPortrait ? undefined : 'wrap'} className={`orvu-pageswitcher-select${look.name}`} style={look.strip}>
          <div className={`orvu-pageswitcher-select${look.name}-inner`} style={look.inner}>
            <MobileThumbnailStrip
              currentIndex={current}
              show={isOpen}
              direction={isPortrait ? 'horizontal' : 'vertical'}
              onClick={pick}
            />
          </div>
        </div>
      </div>
    </div>
  )
}

/** The touch after the one that opens the strip closes it, unless it turns the page. */
function useStrip() {
  const [isOpen, setOpen] = useState(false)
  useEffect(() => {
    if (!isOpen) return undefined
    const close = ({ target }: Event) => {
      if (!(target as Element).closest?.(ARROWS)) setOpen(false)
    }
    window.addEventListener('touchstart', close, { once: true })
    return () => window.removeEventListener('touchstart', close)
  }, [isOpen])
  return [isOpen, setOpen] as const
}

interface SwitcherButtonsProps {
  api: StageToolServiceApi
  isPortrait: boolean
  base: number
  stageWidth: number
  className: string
  style: CSSProperties
  onOpen(): void
}

function SwitcherButtons({ api, isPortrait, base, stageWidth, className, style, onOpen }: SwitcherButtonsProps) {
  const current = api.getCurrentSlideIndex()
  const total = api.getSlidesLength()
  const arrowSize = isPortrait ? undefined : 0.1 * base
  const arrow = (side: 'left' | 'right', isDone: boolean, step: () => Promise<unknown>) => (
    <div
      className={`btn-common orvu-box-m-${side} ${isDone ? 'disable' : ''}`}
      style={{ fontSize: arrowSize }}
      onTouchStartCapture={() => void step()}
    >
      <i className={`orvu-box-m-${side}-icon`} />
    </div>
  )
  const open = (event: TouchEvent) => {
    event.stopPropagation()
    onOpen()
  }
  return (
    <div className={className} style={style}>
      {arrow('left', current === 1 && api.getPrevPlayDone(), api.prev)}
      <div className="btn-common orvu-box-m-center" onTouchEnd={open}>
        <span className="orvu-box-m-text active">{current}</span>
        {isPortrait ? (
          <span style={{ margin: '0 1px' }}>&nbsp;/&nbsp;</span>
        ) : (
          <span
            style={{
              width: 0.035 * stageWidth,
              height: 1,
              margin: `${0.028 * base}px 0`,
              background: '#aaaaaa',
              transform: 'scaleY(0.5)',
            }}
          />
        )}
        <span className="orvu-box-m-text">{total}</span>
      </div>
      {arrow('right', current === total && api.getNextPlayDone(), api.next)}
    </div>
  )
}
