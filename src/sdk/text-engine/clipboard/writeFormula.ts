import type { RunProperties } from './HtmlPasteParser'

type Script = NonNullable<RunProperties['fontVariant']>
type AddText = (text: string, look: { fontVariant?: Script }) => void

/** Signs between letters that say what is meant without showing anything. */
const unseenSigns = /[\u2061-\u2064]/g

/** What is raised or lowered beside the first part. Sums have their bounds there too. */
const scripts: Record<string, Script[]> = {
  MSUP: ['superscript'],
  MOVER: ['superscript'],
  MSUB: ['subscript'],
  MUNDER: ['subscript'],
  MSUBSUP: ['subscript', 'superscript'],
  MUNDEROVER: ['subscript', 'superscript'],
}

/** The cells and rows of a matrix stay apart: "(1 0; 0 1)". */
const separators: Record<string, string> = { MTR: ' ', MTABLE: '; ' }

const signOf = { superscript: '^', subscript: '_' }

/** Writes MathML in one line, as one would type it: "(a+b)/2", and x² with a raised 2. A copy may end within it. */
export function writeFormula(element: Element, add: AddText, fontVariant?: Script) {
  const parts = [...element.children]
  const write = (part: Element) => writeFormula(part, add, fontVariant)
  const sign = (text: string) => add(text, { fontVariant })
  const writeGroup = (...group: Element[]) => {
    const isLong = group.length > 1 || group.some((part) => part.querySelectorAll(':not(:has(*))').length > 1)
    if (isLong) sign('(')
    group.forEach(write)
    if (isLong) sign(')')
  }
  const writeScript = (part: Element, script: Script) => {
    // The arrow of a vector lies over its letter by itself.
    if (/^\p{M}$/u.test(part.textContent!)) return write(part)
    if (!fontVariant) return writeFormula(part, add, script)
    // Letters are raised once at most.
    sign(signOf[script])
    writeGroup(part)
  }

  const name = element.nodeName.toUpperCase()
  if (['ANNOTATION', 'ANNOTATION-XML', 'MPHANTOM'].includes(name)) return
  if (parts.length === 0) return sign(element.textContent!.replace(unseenSigns, ''))
  const [first, ...others] = parts
  if (name === 'MFRAC') {
    writeGroup(first)
    sign('/')
    others.forEach((part) => writeGroup(part))
  } else if (name === 'MSQRT') {
    sign('√')
    writeGroup(...parts)
  } else if (name === 'MROOT') {
    others.forEach((degree) => writeScript(degree, 'superscript'))
    sign('√')
    writeGroup(first)
  } else if (name in scripts) {
    write(first)
    others.forEach((part, index) => writeScript(part, scripts[name][index]))
  } else {
    const separator = separators[name]
    parts.forEach((part, index) => {
      if (separator && index) sign(separator)
      write(part)
    })
  }
}
