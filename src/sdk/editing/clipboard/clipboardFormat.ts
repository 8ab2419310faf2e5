import type { SaveRecord } from '../../kernel/base/SaveRecord'

const MARKER = 'OrvuNewClipboard'

/** The SDK's own type. Events of the page list it in lower case. */
export const INNER_FORMAT = `text/${MARKER}`

const characters: Record<string, string> = {
  '&lt;': '<',
  '&gt;': '>',
  '&amp;': '&',
  '&quot;': '"',
  // The browser writes them so when the page asks for the clipboard itself.
  '&nbsp;': '\u00a0',
}

/**
 * HTML that carries the records in an attribute, since pages that ask for the clipboard get no types of their own.
 * Other programs see the text.
 */
export function writeHtmlCarrier(json: string, text = ''): string {
  // The records are mostly quotes: replacing them by a function would take longer than all the rest.
  const attribute = json.replaceAll('&', '&amp;').replaceAll('"', '&quot;')
  const escaped = text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
  // HTML shows neither line breaks nor more than one space, as between the brackets of "3 + 4 = (    )".
  const content = escaped.replace(/\r?\n/g, '<br>').replace(/ (?= )|(?<=^|>) /g, '&nbsp;')
  return `<div ${MARKER}="${MARKER}-${attribute}-${MARKER}">${content}</div>`
}

export function hasHtmlCarrier(html: string): boolean {
  return new RegExp(`${MARKER}-.*-${MARKER}`).test(html)
}

/** The JSON text inside; HTML without a carrier stays whole. */
export function readHtmlCarrier(html: string): string {
  return html
    .replace(new RegExp(`^[^]*${MARKER}-([^]*)-${MARKER}[^]*$`), '$1')
    .replace(/&(?:lt|gt|amp|quot|nbsp);/g, (entity) => characters[entity])
}

/** Earlier versions wrote some quotes with one backslash too few or too many. */
export function repairQuotes(json: string): string {
  return json.replace(/"\\"|\\""/g, '\\"')
}

/** Plain text may carry the records between two names of the inner type; else it is taken whole. */
export function readPlainCarrier(text: string): string {
  return text.replace(new RegExp(`^.*${INNER_FORMAT}-(.*)-${INNER_FORMAT}.*$`, 'gm'), '$1')
}

const unsafeKeys = new Set(['__proto__', 'constructor', 'prototype'])

/** Any page that the user copied from may have written this. Keys that could reach into prototypes are dropped. */
export function parseClipboardJson(json: string): unknown {
  return JSON.parse(json, (key, value: unknown) => (unsafeKeys.has(key) ? undefined : value))
}

export function isRecord(value: unknown): value is SaveRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

export function isRecordList(value: unknown): value is SaveRecord[] {
  return Array.isArray(value) && value.every(isRecord)
}

/** Tells the SDK's own records from any other JSON. */
export function isInnerData(value: unknown): value is SaveRecord[] {
  return isRecordList(value) && Boolean(value[0]?._type)
}
