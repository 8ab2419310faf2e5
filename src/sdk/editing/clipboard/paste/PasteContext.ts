import { INNER_FORMAT } from '../clipboardFormat'

/** The rich-text engine's own format. */
export const TEXT_FORMAT = 'text/KolmWebNewTextEditor'

const textFormats = [INNER_FORMAT, TEXT_FORMAT, 'text/html', 'text/plain'] as const
type TextFormat = (typeof textFormats)[number]

/** What a paste event carried. The event itself hands out nothing once its listeners have returned. */
export interface PastedData {
  texts: Record<TextFormat, string>
  itemTypes: string[]
  files: File[]
}

/** What there is to paste: from an event, or from the clipboard that the page has read itself. */
export interface PasteContext {
  event?: PastedData
  clipboardItems?: ClipboardItem[]
}

export function takePastedData({ clipboardData }: ClipboardEvent): PastedData {
  const items = [...(clipboardData?.items ?? [])]
  const texts = textFormats.map((format) => [format, clipboardData?.getData(format) ?? ''])
  return {
    texts: Object.fromEntries(texts),
    itemTypes: items.map(({ type }) => type),
    files: items.flatMap((item) => item.getAsFile() ?? []),
  }
}

/** The text of that type, or nothing. */
export async function readText({ event, clipboardItems = [] }: PasteContext, format: 'text/html' | 'text/plain') {
  const item = clipboardItems.find(({ types }) => types.includes(format))
  const text = item ? await (await item.getType(format)).text() : event?.texts[format]
  return text || undefined
}
