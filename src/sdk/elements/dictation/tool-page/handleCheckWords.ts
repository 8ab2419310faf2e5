import { recordStep } from '../../../editing/history/recordStep'
import { os } from '../../../kernel/utils/os'
import type { DictationCardModel } from '../DictationCardModel'
import { buildChineseDictationTitle, buildDictationTitle } from '../records/dictationTitle'
import { buildSyncDictationMessage } from './dictationPageData'
import { dictationFeedback, openDictationPage } from './openDictationPage'

/** Shows the words of a card on the tool page, where they can be changed. The page isn't made for phones. */
export function handleCheckWords(model: DictationCardModel) {
  if (os.isMobile) return
  openDictationPage({
    query: '?type=prepare#/scene',
    feedBack: dictationFeedback,
    createGreeting: () => buildSyncDictationMessage(model),
    onPick([{ unitTitles, content }]) {
      const buildTitle = model.isChinese ? buildChineseDictationTitle : buildDictationTitle
      recordStep(() => void model.data.merge({ ...content, title: buildTitle(unitTitles) }))
    },
  })
}
