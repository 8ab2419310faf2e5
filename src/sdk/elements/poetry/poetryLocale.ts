/*
 * Holds the texts of the poetry pages in four languages, looked up under the namespace `poetry`.
 */
import type { Locale } from '../../kernel/ids/ComponentDescriptor'

/**
 * A key is asked for with its namespace, as in `poetry:no_translation`. `PoetrySwitcher` puts
 * `original` and `translation` together with the prefix at run time, so a search for the full key
 * won't find them.
 */
export const classicalWorkElementLocale: Locale = {
  namespace: 'poetry',
  lang: {
    en: {
      no_translation: 'No translation yet',
      shici_wiki: 'Poem Encyclopaedia',
      author_wiki: 'Poet Encyclopaedia',
      original: 'Original',
      translation: 'Translation',
      poetry: 'Poetry',
    },
    'zh-CN': {
      no_translation: '暂无翻译',
      shici_wiki: '诗词百科',
      author_wiki: '诗人百科',
      original: '原文',
      translation: '翻译',
      poetry: '古诗词',
    },
    'zh-TW': {
      no_translation: '暫無翻譯',
      shici_wiki: '詩詞百科',
      author_wiki: '詩人百科',
      original: '原文',
      translation: '翻譯',
      poetry: '古詩詞',
    },
    'ja-JP': {
      no_translation: '翻訳無し',
      shici_wiki: '詩事典',
      author_wiki: '詩人事典',
      original: 'オリジナル',
      translation: '翻訳',
      poetry: '詩',
    },
  },
}
