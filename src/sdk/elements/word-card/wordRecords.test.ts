/*
 * Sends elements from slide XML through parser and model and back to XML, to fix what a round trip
 * keeps, fills in or drops. `reopen` does the whole way and returns the model along with the saved
 * text, so a test can check both ends. The small builders above the tests write the XML of
 * meanings, synonyms and rich texts. The last test leaves XML aside and gives copied card data to
 * the operator's paste hook.
 */
import { expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISaveInfoService, type ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { ElementModel } from '../../model/ElementModel'
import { toJsonx } from '../../package/xml/toJsonx'
import { toXml } from '../../package/xml/toXml'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../startup/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { VocabularyPageComponent } from '../vocabulary/VocabularyPageComponent'
import type { VocabularyPageModel } from '../vocabulary/VocabularyPageModel'
import { WordDataOperator } from './WordDataOperator'
import { EnglishWordCardComponent } from './card/EnglishWordCardComponent'
import type { EnglishWordCardModel } from './card/EnglishWordCardModel'
import { EnglishWordContentType } from './wordContent'

/** Opens an element of a slide's XML, and writes it again. */
function reopen<Model extends ElementModel<any, any>>(xml: string) {
  const { get } = testKernel({ components: [EnglishWordCardComponent, VocabularyPageComponent] })
  registerSaveInfoParsers()
  // Only the part of the options that parsing needs here is filled in, hence the cast.
  const options = { parseService: { saveInfo: get(ISaveInfoService) } } as ParseOptions
  const { Elements } = toJsonx(`<Slide><Elements>${xml}</Elements></Slide>`)!.Slide as { Elements: [] }
  const [record] = ElementsSaveInfoParser.parse(Elements, options)!.elements
  get(IModelService).createModelByData('a', record)
  const model = get(IModelService).getModelSync<Model>('a')!
  // Writes from the model's data and not from the parsed record, so anything the model loses or
  // alters shows in the result.
  const { elements } = ElementsSaveInfoParser.deparse([model.data.toSaveInfo()], [], options)
  // Takes out line breaks with the blanks around them, so that expectations fit on one line. An
  // escaped break, `&#xD;` followed by a line feed, holds no raw "\r" and stays.
  return { model, saved: toXml({ Slide: { Elements: elements } }).replaceAll(/\s*\r\n\s*/g, '') }
}

const meaning = (partOfSpeech: string, semantic: string) =>
  `<SemanticInfo><Semantic>${semantic}</Semantic><PartOfSpeech>${partOfSpeech}</PartOfSpeech></SemanticInfo>`
/**
 * `Future` stands for a field that the parsers don't know; it has to come through unchanged.
 */
const synonym = (word: string, semantics: string) =>
  `<SynonymsInfo><Word>${word}</Word>${semantics}<Future>x</Future></SynonymsInfo>`

test('a word card is saved as it was opened, with one meaning for each synonym', () => {
  const { model, saved } = reopen<EnglishWordCardModel>(`<EnglishWordCard>
    <Id>c</Id><Word>happy</Word><IsCollapsed>TRUE</IsCollapsed><ScaleRatio>x</ScaleRatio>
    <Semantics>${meaning('', 'adj.  glad')}</Semantics>
    <Synonym>
      ${synonym('lost', '')}
      ${synonym('glad', `<Semantics>${meaning('adj.', 'X')}${meaning('v.', 'Y')}</Semantics>`)}
    </Synonym></EnglishWordCard>`)
  // "TRUE" counts as true in capitals too, the unreadable ratio "x" becomes 1, and the absent
  // recording becomes an empty record.
  expect(model.data.getSome(['isCollapsed', 'scaleRatio', 'pronounceSource'])).toEqual({
    isCollapsed: true,
    scaleRatio: 1,
    pronounceSource: {},
  })
  expect(model.ctrlElement.getTexts(EnglishWordContentType.SYNONYM).map(({ text }) => text)).toEqual(['X\r\nY'])
  expect(saved).toContain(`<Semantics>${meaning('', 'adj.  glad')}</Semantics>`)
  // The carriage return is written as a character reference, because XML readers turn a raw one
  // into a plain line feed.
  expect(saved).toContain(`<Semantics>${meaning('adj.v.', 'X&#xD;\nY')}</Semantics>`)
  expect(saved).toContain('<Future>x</Future>')
  expect(saved).toContain('<IsCollapsed>True</IsCollapsed>')
  // The opened XML names no pattern, so this is the default being written out.
  expect(saved).toContain('<ResourcePattern><ResourcePattern>English</ResourcePattern>')
  // The synonym without a meaning is dropped alone; "glad" beside it is kept.
  expect(saved).not.toContain('lost')
})

/**
 * The text stands twice, once as a whole and once in its only run, as rich texts are stored.
 */
const richText = (text: string) =>
  `<Text>${text}</Text><TextLines><TextLine><TextRuns><TextRun><Text>${text}</Text></TextRun></TextRuns></TextLine></TextLines>`

test('a vocabulary page is saved as it was opened', () => {
  const { model, saved } = reopen<VocabularyPageModel>(`<VocabularyPage>
    <Id>p</Id><Word>happy</Word><BackgroundIndex>x</BackgroundIndex>
    <Semantics><Semantic>${richText('glad')}</Semantic></Semantics>
    <Sentences><PageSentenceInfo><Sentence>${richText('Be happy.')}</Sentence></PageSentenceInfo></Sentences>
    <Synonym><PageSynonymInfo><Word>merry</Word><Semantics>${richText('jolly')}</Semantics></PageSynonymInfo></Synonym>
    </VocabularyPage>`)
  const types = Object.values(EnglishWordContentType)
  const texts = types.map((type) => model.ctrlElement.getTexts(type).map(({ text }) => text))
  // In the order of the enum. The page has no phrases, yet gives one empty text, since meanings
  // and phrases are single texts.
  expect(texts).toEqual([['glad'], [''], ['Be happy.'], ['jolly']])
  expect(model.data.get('backgroundIndex')).toBe(-1)
  // `.*` skips fields that don't matter here. It can't cross a line break, so it relies on
  // `reopen` having taken them out.
  expect(saved).toMatch(/<Semantics><Semantic>.*<Text>glad<\/Text>.*<\/Semantic><\/Semantics>/)
  expect(saved).toMatch(/<PageSentenceInfo><Sentence>.*<Text>Be happy\.<\/Text>/)
  expect(saved).toMatch(/<PageSynonymInfo><Word>merry<\/Word>.*<Semantics><TextLines>.*<Text>jolly<\/Text>/)
})

test('a card that was copied in another page comes without recordings that are gone', async () => {
  testKernel()
  // A blob URL ends with the page that made it, so this one can't be loaded any more.
  const gone = { pronounceSource: { _type: 'BlobUri', hash: 'h', url: 'blob:gone' }, pronounceFileName: 'h.mp3' }
  const silent = { pronounceSource: undefined, pronounceFileName: '' }
  const pasted = await WordDataOperator.transformCopyData!({
    word: 'happy',
    ...gone,
    synonym: [{ word: 'glad', ...gone }],
  })
  // The card and its synonym both lose source and file name, while their words stay.
  expect(pasted).toEqual({ word: 'happy', ...silent, synonym: [{ word: 'glad', ...silent }] })
})
