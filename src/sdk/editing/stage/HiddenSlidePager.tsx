import { useState } from 'react'
import { CrossIcon } from '../../kernel/components/icons'
import type { IStageService } from '../../kernel/ids/IStageService'
import type { SaveRecord } from '../../model/SaveRecord'
import './HiddenSlidePager.css'

export interface HiddenSlidePagerProps {
  stageService: IStageService
  /** The record to start with. */
  index: number
  elementData: SaveRecord[]
  isShow: boolean
}

/** Goes through the previewed elements one by one. */
export function HiddenSlidePager(props: HiddenSlidePagerProps) {
  // Each preview starts at its own index.
  return props.isShow ? <Pager key={props.index} {...props} /> : null
}

function Pager({ stageService, index, elementData }: HiddenSlidePagerProps) {
  const [position, setPosition] = useState(index)
  const goTo = (next: number) => {
    setPosition(next)
    stageService.clearHiddenSlide()
    stageService.setCenterPosition(elementData[next])
  }
  return (
    <div className="orvu-hidden-slide-pager">
      <button
        className="orvu-hidden-slide-pager-close"
        aria-label="关闭"
        onClick={() => stageService.setHiddenSlideState(false)}
      >
        <CrossIcon />
      </button>
      <button aria-label="上一个" disabled={position <= 0} onClick={() => goTo(position - 1)}>
        <ArrowIcon />
      </button>
      <span>
        {position + 1} / {elementData.length}
      </span>
      <button aria-label="下一个" disabled={position >= elementData.length - 1} onClick={() => goTo(position + 1)}>
        <ArrowIcon className="orvu-hidden-slide-pager-next" />
      </button>
    </div>
  )
}

/** Points left. */
function ArrowIcon({ className }: { className?: string }) {
  return (
    <svg viewBox="0 0 256 256" fill="currentColor" className={className}>
      <path d="M165.66,202.34a8,8,0,0,1-11.32,11.32l-80-80a8,8,0,0,1,0-11.32l80-80a8,8,0,0,1,11.32,11.32L91.31,128Z" />
    </svg>
  )
}
