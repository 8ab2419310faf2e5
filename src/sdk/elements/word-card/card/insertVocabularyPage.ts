/*
 * Turns a word card into a vocabulary page on a slide of its own. The card's texts are first
 * restyled and converted to page content, then the page component and the slide are prepared
 * asynchronously. Only when everything is there are the slide inserted, the view moved and the
 * selection cleared, all in one history step.
 */
import { recordStep } from '../../../editing/history/recordStep'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IComponentService } from '../../../kernel/ids/IComponentService'
import { colorBrushCreator } from '../../../model/brushes'
import type { RichText, TextRun } from '../../../text-layer/RichText'
import { pageTextKinds } from '../content/pageTexts'
import { highlightContent } from '../content/contentTexts'
import { getPageBackgroundUrl } from '../dictionary/pageBackgrounds'
import { contentTextColor, EnglishWordContentType } from '../wordContent'
import { wordCardLogger } from '../wordCardLogger'
import { cardTextKinds } from './cardTexts'
import type { EnglishWordCardData } from './EnglishWordCardModel'

const { SEMANTIC, PHRASE, SENTENCE, SYNONYM } = EnglishWordContentType

const lineSpacings = { [SEMANTIC]: 8, [PHRASE]: 8, [SENTENCE]: 4, [SYNONYM]: 4 }

/** In the letters of a page. */
function enlarged(richText: RichText, lineSpacing: number): RichText {
  // Size, colour and dash style are replaced, while other run properties such as bold are kept by
  // the spread.
  const enlargeRun = (run: TextRun): TextRun => ({
    ...run,
    fontSize: 30,
    foreground: colorBrushCreator(contentTextColor),
    dashStyle: { _type: 'DashStyle', dashes: [], offset: 0 },
  })
  const textLines = richText.textLines.map((line) => ({
    ...line,
    lineSpacing,
    defaultRunProperty: line.defaultRunProperty && enlargeRun(line.defaultRunProperty),
    textRuns: line.textRuns.map(enlargeRun),
  }))
  return { ...richText, textLines }
}

function pageContent(card: EnglishWordCardData) {
  const word = card.get('word')
  const itemsOf = (type: EnglishWordContentType) => {
    const { texts, items } = cardTextKinds[type]
    return card.getIn(texts).map((text, index) => {
      // Highlighting has to follow the enlarging, which gives every run the same plain colour and
      // would wipe out a highlight set earlier.
      const pageText = highlightContent(type, enlarged(text, lineSpacings[type]), word)
      // Synonyms also pass their item, taken by the text's index. This relies on both lists having
      // the same length and order.
      return pageTextKinds[type].write(pageText, type === SYNONYM ? card.getIn(items)[index] : undefined)
    })
  }
  return {
    word,
    pronounce: card.get('soundmark'),
    ...card.getSome(['pronounceSource', 'pronounceFileName', 'resourcePattern']),
    englishWordContentType: card.get('currentContentType'),
    semantics: itemsOf(SEMANTIC),
    phrases: itemsOf(PHRASE),
    sentences: itemsOf(SENTENCE),
    synonym: itemsOf(SYNONYM),
  }
}

/** While playing, a card that is linked to a slide leads there. */
function linkedSlide(card: EnglishWordCardData): string | null {
  const { configService, hyperlinkService } = serviceAccessor
  const hyperlink = card.get('hyperlink')
  // Null without a link and in edit mode, in which case the caller shows the new slide.
  return hyperlink && !configService.isEditMode() ? hyperlinkService.resolveHyperlinkJumpSlideId(hyperlink) : null
}

/** Puts a slide about the card's word behind the current one, and shows it. */
export async function insertVocabularyPage(card: EnglishWordCardData) {
  // Read before the first await, so changes to the card while the component loads don't get into
  // the page.
  const content = pageContent(card)
  const { creator } = await orvuDepsContainer.get(IComponentService).getComponent('VocabularyPage')
  if (!creator) return wordCardLogger().error('vocabulary Component creator not found.')
  const { stageService, selectionService } = serviceAccessor
  const slide = await stageService.createSlideSaveInfo({ source: await getPageBackgroundUrl(0) })
  if (!slide) return
  const page = await creator(content)
  // All awaiting is done by now. The callback runs synchronously, which keeps the insertion and
  // the change of view together in one step.
  recordStep(() => {
    const [slideId] = stageService.insertSlides([{ ...slide, elements: [page] }])
    // A linked slide takes precedence over the new one, which is inserted all the same.
    stageService.jumpSlideById(linkedSlide(card) ?? slideId)
    // Asks the stage for the current slide again, since after the jump it may be the linked one.
    stageService.updateSelectedPage([stageService.getCurrSlideId()])
    selectionService.clearActiveElements()
  })
}
