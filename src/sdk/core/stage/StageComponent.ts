import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { StageModel } from './StageModel'
import { StageRenderer } from './view/StageRenderer'

export const StageComponent: ComponentDescriptor = {
  type: 'stage',
  model: StageModel,
  renderer: StageRenderer,
  locale: {
    namespace: 'stage',
    lang: {
      en: { test_locale: 'This is a multilingual test text' },
      'zh-CN': { test_locale: '这是一条多语言测试文案' },
    },
  },
}
