/*
 * Gives the card's texts in four languages under the namespace `pinyin`, so the buttons ask for
 * them as `pinyin:tone`, for example.
 */
import type { Locale } from '../../kernel/ids/ComponentDescriptor'

/**
 * A new key belongs in each of the languages. The browser test finds its buttons by the words of
 * "zh-CN", so a change there has to be made in the test too.
 */
export const pinyinCardLocale: Locale = {
  namespace: 'pinyin',
  lang: {
    en: {
      pinyin: 'Pinyin',
      double_click_to_enter: 'Double click to type in',
      support_space_and_case: 'Space and lower case letters are supported',
      tone: 'Tone',
      stroke: 'Stroke',
      zhuyin: 'Pronunciation',
    },
    'zh-CN': {
      pinyin: '拼音',
      double_click_to_enter: '双击输入',
      support_space_and_case: '支持空格和小写字母',
      tone: '声调',
      stroke: '笔画',
      zhuyin: '注音',
    },
    'zh-TW': {
      pinyin: '拼音',
      double_click_to_enter: '按兩下輸入',
      support_space_and_case: '支援空格和小寫字母',
      tone: '聲調',
      stroke: '筆劃',
      zhuyin: '注音',
    },
    'ja-JP': {
      pinyin: 'ピンイン',
      double_click_to_enter: 'ダブルクリックして入力する',
      support_space_and_case: 'スペースと小文字がサポートされています',
      tone: 'トーン',
      stroke: 'ストローク',
      zhuyin: '発音',
    },
  },
}
