import { DefaultElementModel } from '../../core/registry/DefaultElement'
import { useService } from '../../kernel/di/useService'
import type { ComponentDescriptor, Locale } from '../../kernel/ids/ComponentDescriptor'
import { II18ner } from '../../kernel/ids/II18ner'
import './flash.css'

const flashLocale: Locale = {
  namespace: 'flash',
  lang: {
    en: {
      flash_not_support: 'Flash element support has been discontinued, please use other resources instead',
    },
    'zh-CN': { flash_not_support: '已停止支持 flash 元素，请使用其他资源替代' },
    'zh-TW': { flash_not_support: '已停止支援 flash 元素，請使用其他資源替代' },
    'ja-JP': { flash_not_support: 'Flash 要素のサポートは終了しました。代わりに他のリソースを使用してください' },
  },
}

function FlashRenderer() {
  return <div className="orvu-flash">{useService(II18ner).formatMessage('flash:flash_not_support')}</div>
}

/** Browsers play no Flash any more. Older coursewares keep their elements all the same. */
export const FlashComponent: ComponentDescriptor = {
  type: 'Flash',
  model: DefaultElementModel,
  renderer: FlashRenderer,
  pureRenderer: false,
  locale: flashLocale,
}
