import type { Locale } from '../../kernel/ids/ComponentDescriptor'

/** Of word cards and vocabulary pages. */
export const englishWordCardLocale: Locale = {
  namespace: 'english-word-card',
  lang: {
    en: {
      semantics: 'Definition',
      phrases: 'Phrases',
      sentences: 'Sentences',
      synonym: 'Synonyms',
      no_semantic: 'No definition yet',
      no_phrase: 'No phrase yet',
      no_sentence: 'No sample sentence yet',
      no_semantics: 'No synonym yet',
    },
    'zh-CN': {
      semantics: '释义',
      phrases: '词组',
      sentences: '例句',
      synonym: '近义词',
      no_semantic: '暂无释义',
      no_phrase: '暂无词组',
      no_sentence: '暂无例句',
      no_semantics: '暂无近义词',
    },
    'zh-TW': {
      semantics: '釋義',
      phrases: '片語',
      sentences: '例句',
      synonym: '近義詞',
      no_semantic: '暫無釋義',
      no_phrase: '暫無片語',
      no_sentence: '暫無例句',
      no_semantics: '暫無近義詞',
    },
    'ja-JP': {
      semantics: '定義',
      phrases: 'フレーズ',
      sentences: '文',
      synonym: '同意語',
      no_semantic: '定義無し',
      no_phrase: 'フレーズ無し',
      no_sentence: 'サンプル文無し',
      no_semantics: '同意語無し',
    },
  },
}
