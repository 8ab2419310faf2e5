import type { TextArea } from '../editing/TextArea'
import { GetParagraphSaveInfo } from '../saving/paragraphSaveInfo'
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import {
  AutoNumberSaveInfo,
  fillRecord,
  MarkerSaveInfo,
  ParagraphSaveInfo,
  RichTextSaveInfo,
  RunSaveInfo,
} from '../saving/saveRecords'
import { GetParagraphIndexBySegment } from '../text/paragraphIndexes'
import { AutoNumberType, TextAlignment } from '../values/enums'
import type { RichTextProperty } from '../values/RichTextProperty'
import { HtmlPasteParser } from './HtmlPasteParser'
import { ToRichTextSaveInfo } from './htmlToSaveInfo'

/** The engine's own format: the JSON text of a `RichTextSaveInfo`. */
const InnerTextFormat = 'text/KolmWebNewTextEditor'

/** Answers true for a plain text that must not be pasted. */
export type PlainTextRule = (text: string) => boolean

/** They hold for every editor of the page. */
const rules: PlainTextRule[] = []

const read = (event: ClipboardEvent, format: string) => event.clipboardData?.getData(format) ?? ''

export const ClipboardHelper = {
  InnerTextFormat,

  CreateRichTextBySelection({ DocumentManager }: Pick<TextArea, 'DocumentManager'>): RichTextSaveInfo {
    const { CharsManager, Selection } = DocumentManager
    const segment = Selection.ToSegment()
    const indexes = GetParagraphIndexBySegment(CharsManager, segment)

    const richText = new RichTextSaveInfo()
    richText.arrangingType = DocumentManager.ArrangingType
    richText.textVerticalAlignment = DocumentManager.TextVerticalAlignment
    richText.sizeToContent = 'WidthAndHeight'
    richText.textLines = indexes.map((index) => {
      const { StartOffset, TotalLength } = CharsManager.ParagraphTree.GetParagraphNodeByNumber(index + 1)
      const start = Math.max(segment.FrontOffset - StartOffset, 0)
      const end = Math.min(segment.BehindOffset - StartOffset, TotalLength)
      return GetParagraphSaveInfo(DocumentManager, index, start, end)
    })
    richText.text = CharsManager.GetText(segment.StartOffset, segment.Length)
    return richText
  },

  /** Writes the selection into a copy or cut event. */
  CreateDataObjectFromSelection(event: ClipboardEvent, textArea: Pick<TextArea, 'DocumentManager'>): RichTextSaveInfo {
    const richText = this.CreateRichTextBySelection(textArea)
    event.clipboardData?.setData('text/plain', richText.text)
    event.clipboardData?.setData(InnerTextFormat, JSON.stringify(richText))
    return richText
  },

  isRichText(event: ClipboardEvent): boolean {
    return read(event, InnerTextFormat) !== ''
  },

  HoldsOnlyFiles(event: ClipboardEvent): boolean {
    return !!event.clipboardData?.files.length && !read(event, InnerTextFormat) && !read(event, 'text/plain')
  },

  /** What an editor of this engine copied. */
  DigRichDataInner(event: ClipboardEvent): RichTextProperty | null {
    const data = read(event, InnerTextFormat)
    const copied: RichTextSaveInfo | null = (data && JSON.parse(data)) || null
    return SaveInfoConverter.ToRichTextSaveInfoToProperty(copied && fillDefaults(copied))
  },

  /** The HTML of any other program. */
  DigRichData(event: ClipboardEvent): RichTextProperty | null {
    return SaveInfoConverter.ToRichTextSaveInfoToProperty(ToRichTextSaveInfo(HtmlPasteParser.DigRichData(event)))
  },

  DigRichTextSaveInfo(html: string): RichTextSaveInfo | null {
    return ToRichTextSaveInfo(HtmlPasteParser.DigRichData(null, html))
  },

  /** Empty also for a text that a rule refuses. */
  DigPlainData(event: ClipboardEvent): string {
    const text = read(event, 'text/plain')
    return rules.some((isRefused) => isRefused(text)) ? '' : text
  },

  RegisterPaintTextFilterRule(rule: PlainTextRule) {
    rules.push(rule)
  },
}

/** Another version of the engine may lack fields, or have alignments and numberings that this one doesn't know. */
function fillDefaults(copied: RichTextSaveInfo): RichTextSaveInfo {
  const fillRun = (run?: RunSaveInfo | null) => fillRecord(new RunSaveInfo(), run)
  const textLines = copied.textLines.map((line) => {
    const filled = fillRecord(new ParagraphSaveInfo(), line)
    filled.defaultRunProperty = fillRun(line.defaultRunProperty)
    filled.textRuns = filled.textRuns.map(fillRun)
    filled.textMarkerStyle &&= fillMarker(filled.textMarkerStyle)
    if (!(filled.textAlignment in TextAlignment)) filled.textAlignment = 'Left'
    return filled
  })
  return fillRecord(new RichTextSaveInfo(), { ...copied, textLines })
}

function fillMarker(copied: MarkerSaveInfo): MarkerSaveInfo {
  const marker = fillRecord(new MarkerSaveInfo(), copied)
  const { autoNumber } = marker
  const isKnown = autoNumber && autoNumber.autoNumberType in AutoNumberType
  marker.autoNumber = isKnown ? fillRecord(new AutoNumberSaveInfo(), autoNumber) : null
  return marker
}
