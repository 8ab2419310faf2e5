/*
 * Texts for the keyboard's title and labelled keys; KeyboardRows looks them up as "keyboard:" plus
 * the label, so the names here must match keyRows.
 */
import type { Locale } from '../../kernel/ids/ComponentDescriptor'

export const keyboardLocale: Locale = {
  namespace: 'keyboard',
  lang: {
    en: { keyboard: 'Keyboard', space: 'space', shift: 'shift', punctuation: ',.?' },
    'zh-CN': { keyboard: '键盘', space: '空格', shift: '大/小写', punctuation: '标点' },
    'zh-TW': { keyboard: '鍵盤', space: '空格', shift: '大/小寫', punctuation: '標點' },
    'ja-JP': { keyboard: 'キーボード', space: 'スペース', shift: 'シフト', punctuation: ',.?' },
  },
}
