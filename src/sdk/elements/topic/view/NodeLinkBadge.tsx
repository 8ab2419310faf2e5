import { useRef, type MouseEvent } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { TopicController } from '../TopicController'

/** A pointer that moves further drags the map. */
const CLICK_RANGE = 5

/** Tells that the node has a link. While playing, a click anywhere on the node follows it. */
export function NodeLinkBadge({ topic, nodeLink }: { topic: TopicController; nodeLink?: string }) {
  const pressed = useRef({ clientX: 0, clientY: 0 })
  if (!nodeLink) return null
  const mark = <img className="topic-hyper-link" src={sdkAssets.orvu_images_common_ic_hyperlink} alt="超链接" />
  if (!topic.isPlay()) return mark

  const press = ({ clientX, clientY }: MouseEvent) => (pressed.current = { clientX, clientY })
  const follow = ({ clientX, clientY }: MouseEvent) => {
    const moved = [clientX - pressed.current.clientX, clientY - pressed.current.clientY]
    if (moved.some((distance) => Math.abs(distance) >= CLICK_RANGE)) return
    void serviceAccessor.hyperlinkService.handleHyperlinkAction(nodeLink)
  }
  return (
    <div className="topic-link-area" onMouseDown={press} onClick={follow}>
      {mark}
    </div>
  )
}
