/*
 * Names the element in seven languages, each under the same key, ruled_paper, so a further
 * language needs that key too.
 */
import type { Locale } from '../../kernel/ids/ComponentDescriptor'

export const ruledPaperLocale: Locale = {
  namespace: 'ruledPaper',
  lang: {
    en: { ruled_paper: 'Line' },
    'zh-CN': { ruled_paper: '四线三格' },
    'zh-TW': { ruled_paper: '四線三格' },
    'ja-JP': { ruled_paper: '線' },
    'es-ES': { ruled_paper: 'Línea' },
    'el-GR': { ruled_paper: 'Γραμμή' },
    'de-DE': { ruled_paper: 'Linie' },
  },
}
