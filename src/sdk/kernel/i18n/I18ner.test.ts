import { expect, test } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { IComponentService } from '../ids/IComponentService'
import { II18ner } from '../ids/II18ner'
import { I18ner } from './I18ner'
import { translate } from './translate'

test('a component brings its texts along; what Chinese lacks is said in English', () => {
  const { get } = testKernel()
  const locale = { namespace: 'video', lang: { 'zh-CN': { video: '视频' }, en: { video: 'Video', pause: 'Pause' } } }
  get(IComponentService).setComponent('Video', { type: 'Video', model: class {} as never, locale })
  const texts = get(II18ner)
  expect(['video:video', 'video:pause'].map((key) => texts.formatMessage(key))).toEqual(['视频', 'Pause'])
  expect(translate('common.components.mask.tooltipDesc')).toBe('授课时可用橡皮擦开蒙层')
  texts.changeLanguage('en')
  expect(texts.formatMessage('video:video')).toBe('Video')
  expect(texts.getFormatMessageWithPrefix('zh-CN', 'video', '')('video')).toBe('视频')
})

test('texts can not be used before the service is ready', () => {
  expect(() => new I18ner().formatMessage('video:video')).toThrow(
    'i18next instance is not initialized, you should call I18ner.init() first.',
  )
})
