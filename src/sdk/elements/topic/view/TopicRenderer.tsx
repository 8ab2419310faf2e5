/*
 * Shows a map as a still picture inside a shadow copy, and as the working view everywhere else.
 */
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import type { TopicModel } from '../TopicModel'
import { TopicPureRenderer } from './TopicPureRenderer'
import { TopicView } from './TopicView'

export function TopicRenderer({ model }: { model: TopicModel }) {
  return useIsShadowCopy() ? <TopicPureRenderer model={model} /> : <TopicView model={model} />
}
