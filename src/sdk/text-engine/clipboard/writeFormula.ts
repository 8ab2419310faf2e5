import type { RunProperties } from './HtmlPasteParser'

type AddText = (text: string, variant: Pick<RunProperties, 'fontVariant'>) => void

/** Signs between letters that say what is meant without showing anything. */
const unseenSigns = /[\u2061-\u2064]/g

/** What is raised or lowered beside the first part. Sums have their bounds there too. */
const scripts: Record<string, RunProperties['fontVariant'][]> = {
  MSUP: ['superscript'],
  MOVER: ['superscript'],
  MSUB: ['subscript'],
  MUNDER: ['subscript'],
  MSUBSUP: ['subscript', 'superscript'],
  MUNDEROVER: ['subscript', 'superscript'],
}

/** Writes MathML in one line, as one would type it: "(a+b)/2", and x² with a raised 2. */
export function writeFormula(element: Element, add: AddText, variant: Parameters<AddText>[1] = {}) {
  const parts = [...element.children]
  const write = (part: Element, own = variant) => writeFormula(part, add, own)
  const writeGroup = (...group: Element[]) => {
    const isSingle = group.length === 1 && group[0].querySelectorAll(':not(:has(*))').length < 2
    if (!isSingle) add('(', variant)
    for (const part of group) write(part)
    if (!isSingle) add(')', variant)
  }
  const name = element.nodeName.toUpperCase()
  switch (name) {
    case 'ANNOTATION':
    case 'ANNOTATION-XML':
    case 'MPHANTOM':
      return
    case 'MFRAC':
      writeGroup(parts[0])
      add('/', variant)
      return writeGroup(parts[1])
    case 'MSQRT':
      add('√', variant)
      return writeGroup(...parts)
    case 'MROOT':
      write(parts[1], { fontVariant: 'superscript' })
      add('√', variant)
      return writeGroup(parts[0])
    case 'MTD':
      for (const part of parts) write(part)
      return add(' ', variant)
  }
  if (parts.length === 0) add(element.textContent!.replace(unseenSigns, ''), variant)
  parts.forEach((part, index) => {
    const fontVariant = index > 0 && scripts[name]?.[index - 1]
    write(part, fontVariant ? { fontVariant } : variant)
  })
}
