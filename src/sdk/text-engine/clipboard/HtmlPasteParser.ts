import { TextEditorLogger } from '../values/TextEditorLogger'

/** Inline CSS, as the elements around a text set it. */
interface TextStyle {
  color?: string
  fontSize?: string
  fontFamily?: string
  fontStyle?: string
  fontWeight?: string
  textDecoration?: string
}

export interface RunDraft extends TextStyle {
  text: string
  fontVariant?: 'superscript' | 'subscript'
  /** The size is that of the drawn script, half of the run's. */
  isTrueFontSize?: boolean
  isMarkerChar?: boolean
}

export interface MarkerDraft {
  /** A CSS list style, or empty. */
  listStyleType: string
  textRun: RunDraft | null
}

export interface ParagraphDraft {
  marker: MarkerDraft | null
  textRuns: RunDraft[]
}

export interface HtmlDraft {
  textLines: ParagraphDraft[]
}

type RunProperties = Omit<RunDraft, 'text'>

const paragraphNames = new Set(['P', 'LI', 'DIV', 'H1', 'H2', 'H3', 'H4', 'H5', 'H6'])
const defaultListStyles: Record<string, string> = { UL: 'disc', OL: 'decimal' }

/** Elements that stand on lines of their own, so their edges part words like a line break does. */
const lineNames = new Set([
  ...paragraphNames,
  'UL',
  'OL',
  'BR',
  'TABLE',
  'TR',
  'TD',
  'TH',
  'BLOCKQUOTE',
  'PRE',
  'SECTION',
])

/** How word processors begin the style of a list paragraph's bullet or number. */
const markerStyles = ['mso-list', 'mso-special-format:bullet', 'mso-special-format:"numbullet']

const styleOfName: Record<string, RunProperties> = {
  B: { fontWeight: 'bold' },
  STRONG: { fontWeight: 'bold' },
  I: { fontStyle: 'italic' },
  U: { textDecoration: 'underline' },
  SUB: { fontVariant: 'subscript' },
  SUP: { fontVariant: 'superscript' },
}

/** Parts the lines of one paragraph while its runs are collected. */
const lineBreak = '\u2028'

/** Reads pasted HTML into paragraphs of styled runs. Only element names and inline styles count. */
export const HtmlPasteParser = {
  /** The HTML of a paste, or else the given one. Null when it holds nothing to paste. */
  DigRichData(event?: ClipboardEvent | null, html = ''): HtmlDraft | null {
    const source = event?.clipboardData?.getData('text/html') || html
    if (!source) return null

    const { body } = new DOMParser().parseFromString(source, 'text/html')
    if (!body.children.length) return null
    try {
      const textLines = readBlocks(body, {})
      if (!textLines.length) {
        const textRuns = joinLines(readRuns(body, {}))
        if (textRuns.length) textLines.push({ marker: null, textRuns })
      }
      endParagraphs(textLines)
      return textLines.length ? { textLines } : null
    } catch (error) {
      // The caller pastes the plain text in its place.
      TextEditorLogger.log('DigRichData: ', error)
      return null
    }
  },
}

function readBlocks(parent: Element, inherited: RunProperties): ParagraphDraft[] {
  return [...parent.children].flatMap((element) => {
    const properties = { ...inherited, ...inlineStyle(element) }
    if (element.nodeName in defaultListStyles) return readBlocks(element, properties)
    if (!paragraphNames.has(element.nodeName)) return []

    const runs = readRuns(element, properties)
    const listStyleType = element.nodeName === 'LI' ? listStyle(element) : ''
    const marker = { listStyleType, textRun: takeMarker(runs) }
    const textRuns = settleZeroWidthSpaces(joinLines(runs))
    return textRuns.length ? [{ marker, textRuns }] : []
  })
}

function readRuns(parent: Element, properties: RunProperties): RunDraft[] {
  return [...parent.childNodes].flatMap((node): RunDraft[] => {
    if (node.nodeName === '#text') return [{ ...properties, text: softLines(node.textContent) }]
    if (node.nodeName === 'O:P') return [{ ...properties, text: '\r\n' }]
    if (!isElement(node)) return []

    const own = { ...properties, ...inlineStyle(node), ...styleOfName[node.nodeName], ...fontVariant(node) }
    if (node.textContent && holdsMarker(node)) {
      return [{ ...own, ...styleOfFirstText(node), text: softLines(node.textContent), isMarkerChar: true }]
    }

    const runs = readRuns(node, own)
    if (!lineNames.has(node.nodeName)) return runs
    const edge = { ...properties, text: lineBreak }
    return node.nodeName === 'BR' ? [edge] : [edge, ...runs, edge]
  })
}

const isElement = (node: Node): node is HTMLElement => node.nodeType === 1

const softLines = (text: string | null) => (text ?? '').replace(/[\r\n]+/g, lineBreak)

function inlineStyle(element: Element): TextStyle {
  const { style } = element as HTMLElement
  const values: Required<TextStyle> = {
    color: style.getPropertyValue('color'),
    fontSize: style.getPropertyValue('font-size'),
    fontFamily: style.getPropertyValue('font-family'),
    fontStyle: style.getPropertyValue('font-style'),
    fontWeight: style.getPropertyValue('font-weight'),
    textDecoration: style.getPropertyValue('text-decoration'),
  }
  return Object.fromEntries(Object.entries(values).filter(([, value]) => value))
}

function fontVariant(element: HTMLElement): RunProperties {
  if (element.classList.contains('Superscript')) return { fontVariant: 'superscript', isTrueFontSize: true }
  if (element.classList.contains('Subscript')) return { fontVariant: 'subscript', isTrueFontSize: true }
  const align = element.style.getPropertyValue('vertical-align')
  if (align === 'super') return { fontVariant: 'superscript' }
  return align === 'sub' ? { fontVariant: 'subscript' } : {}
}

/** The style must be the first attribute: other spans carry the same properties for other purposes. */
function holdsMarker({ firstChild }: Element): boolean {
  if (firstChild?.nodeName !== 'SPAN') return false
  const attribute = (firstChild as Element).attributes[0]
  return attribute?.name === 'style' && markerStyles.some((start) => attribute.value.startsWith(start))
}

function styleOfFirstText(element: Element): TextStyle {
  const first = element.firstChild
  return first && isElement(first) ? { ...inlineStyle(first), ...styleOfFirstText(first) } : {}
}

function listStyle(item: Element): string {
  const list = item.parentElement?.closest('ul, ol')
  if (!list) return ''
  return (list as HTMLElement).style.getPropertyValue('list-style-type') || defaultListStyles[list.nodeName]
}

/** A marker stands in the first run, which then leaves the text. */
function takeMarker(runs: RunDraft[]): RunDraft | null {
  if (!runs[0]?.isMarkerChar) return null
  const marker = runs.shift()!
  return { ...marker, text: marker.text.replace(/\s/g, '') }
}

const isIdeographic = /[\p{sc=Han}\p{sc=Hira}\p{sc=Kana}\u3000-\u303F\uFF00-\uFFEF]/u

/**
 * A line break within a paragraph parts two words like a space does. Beside an ideograph or at the paragraph's edge it
 * vanishes, and so do the spaces that indent the next line.
 */
function joinLines(runs: RunDraft[]): RunDraft[] {
  const text = runs.map((run) => run.text).join('')
  const units = text.split('')
  for (const { index, 0: lines } of text.matchAll(/[ \t]*\u2028[ \t\u2028]*/g)) {
    const before = text[index - 1]
    const after = text[index + lines.length]
    const isEdge = !before || !after || /[\r\n]/.test(before + after)
    const isJoined = !/[ \t]/.test(lines) && (isIdeographic.test(before ?? '') || isIdeographic.test(after ?? ''))
    units.fill('', index, index + lines.length)
    units[index] = isEdge || isJoined || before === '\u00A0' || after === '\u00A0' ? '' : ' '
  }

  let start = 0
  return runs.flatMap((run) => {
    const joined = units.slice(start, (start += run.text.length)).join('')
    return run.text === lineBreak && !joined ? [] : [{ ...run, text: joined }]
  })
}

/** Word processors end some paragraphs with two runs that hold a zero-width space. */
function settleZeroWidthSpaces(runs: RunDraft[]): RunDraft[] {
  const last = runs.slice(-2)
  if (last.length < 2 || !last.every((run) => run.text.includes('\u200B'))) return runs

  const kept = runs.slice(0, -2)
  const end = kept.pop() ?? { ...last[0], text: '' }
  return [...kept, { ...end, text: `${end.text}\r\n` }]
}

/** Every paragraph but the last ends with one newline. */
function endParagraphs(paragraphs: ParagraphDraft[]) {
  paragraphs.forEach(({ textRuns }, index) => {
    if (textRuns.length > 1 && textRuns.at(-1)!.text === '\r\n') textRuns.pop()
    const last = textRuns.at(-1)!
    const isLast = index === paragraphs.length - 1
    if (!isLast && !last.text.endsWith('\r\n')) last.text += '\r\n'
    if (isLast && last.text.endsWith('\r\n')) last.text = last.text.slice(0, -2)
  })
}
