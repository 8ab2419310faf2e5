import { useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IInitDataService } from '../../../kernel/ids/IInitDataService'
import type { SlideModel } from '../SlideModel'

/** In the place of a slide whose file is missing or damaged, as long as nobody puts something there. */
export function UnreadNotice({ model: { data, id } }: { model: SlideModel }) {
  const initData = useService(IInitDataService)
  if (!data.get('_isUnread') || data.getIn('elements')?.length) return null
  if (initData.isStandIn(id)) return <UnfetchedNotice onRetry={() => initData.readStandIn(id)} />
  return <p className="orvu-slide-unread">这一页无法读取，其他页不受影响</p>
}

/** The slide takes its place by itself once it is there. */
function UnfetchedNotice({ onRetry }: { onRetry(): Promise<void> }) {
  const [isTrying, setTrying] = useState(false)
  const retry = async () => {
    setTrying(true)
    await onRetry()
    setTrying(false)
  }
  return (
    <div className="orvu-slide-unread">
      这一页没有加载成功，其他页不受影响
      <button type="button" disabled={isTrying} onClick={() => void retry()}>
        {isTrying ? '正在加载…' : '重新加载'}
      </button>
    </div>
  )
}
