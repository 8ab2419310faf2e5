import type { SlideModel } from '../SlideModel'

/** In the place of a slide whose file is missing or damaged, as long as nobody puts something there. */
export function UnreadNotice({ model: { data } }: { model: SlideModel }) {
  if (!data.get('_isUnread') || data.getIn('elements')?.length) return null
  return <p className="orvu-slide-unread">这一页无法读取，其他页不受影响</p>
}
