/*
 * Renders the bar that steps through the previewed elements and closes the preview. The position
 * is local state; each step clears the hidden slide and centres the record at the new position
 * through the stage service.
 */
import { useState } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IStageService } from '../../kernel/ids/IStageService'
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
  // The index is read on mounting only. A new one takes effect because the key in
  // `HiddenSlidePager` changes with it.
  const [position, setPosition] = useState(index)
  // Clearing has to come first, since afterwards it would remove the newly centred element too.
  // The range isn't checked here: the buttons are disabled at the first and the last position.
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
        <img src={sdkAssets.orvu_images_common_ic_close} alt="" />
      </button>
      <button aria-label="上一个" disabled={position <= 0} onClick={() => goTo(position - 1)}>
        <img src={sdkAssets.orvu_images_common_ic_back} alt="" />
      </button>
      <span>
        {position + 1} / {elementData.length}
      </span>
      <button aria-label="下一个" disabled={position >= elementData.length - 1} onClick={() => goTo(position + 1)}>
        <img src={sdkAssets.orvu_images_common_ic_back} alt="" className="orvu-hidden-slide-pager-next" />
      </button>
    </div>
  )
}
