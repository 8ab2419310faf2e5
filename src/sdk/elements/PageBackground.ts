import { message } from 'antd'
import { recordStep } from '../editing/history/recordStep'
import { serviceAccessor } from '../kernel/di/serviceAccessor'

/** The picture behind an element that is the whole page. */
export class PageBackground {
  /** Pictures are chosen faster than they come. */
  private newest: Promise<string> | undefined

  /** Takes the picture over as soon as its address is known. `changeAlong` joins the undo step. */
  async change(address: Promise<string>, slideId: string, changeAlong: () => void) {
    const { slideService } = serviceAccessor
    this.newest = address
    const source = await address
    if (this.newest !== address) return
    if (!source) return void message.error('背景图片加载失败，请稍后重试')
    const value = await slideService.createBackground(undefined, source)
    if (this.newest !== address) return
    recordStep(() => {
      changeAlong()
      slideService.setEditableProperty([{ property: 'background', value }], slideId)
    })
  }
}
