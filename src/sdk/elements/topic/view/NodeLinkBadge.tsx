import { sdkAssets } from '../../../assets/sdkAssets'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { useStillClick } from '../editing/useStillClick'
import type { TopicController } from '../TopicController'

/** Tells that the node has a link. While playing, a click anywhere on the node follows it. */
export function NodeLinkBadge({ topic, nodeLink }: { topic: TopicController; nodeLink?: string }) {
  const follow = useStillClick(() => {
    if (nodeLink) void serviceAccessor.hyperlinkService.handleHyperlinkAction(nodeLink)
  })
  if (!nodeLink) return null
  const mark = <img className="topic-hyper-link" src={sdkAssets.orvu_images_common_ic_hyperlink} alt="超链接" />
  return topic.isPlay() ? (
    <div className="topic-link-area" {...follow}>
      {mark}
    </div>
  ) : (
    mark
  )
}
