import { emphasisMark, pictureMark, struckMark } from './marks'
import { findChild, isOn, valueAt, type XmlElement } from './XmlElement'

const raised = new Map([...'0123456789+-−=()ni'].map((sign, index) => [sign, [...'⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁻⁼⁽⁾ⁿⁱ'][index]]))
const lowered = new Map([...'0123456789+-−=()aeox'].map((sign, index) => [sign, [...'₀₁₂₃₄₅₆₇₈₉₊₋₋₌₍₎ₐₑₒₓ'][index]]))

/** What plain text can keep of a format: "10³", "H₂O" or "2^(ab)", and "____" for a blank to fill in. */
export function formatText(original: string, properties?: XmlElement) {
  const text = original.replace(isSignFont(properties) ? /[!-~\ue000-\uf8ff]/g : /[\ue000-\uf8ff]/g, pictureMark)
  if (!text) return text
  if (isSet(valueAt(properties, 'u'))) {
    return text.trim() ? text + emphasisMark : text.replace(/\t/g, '    ').replace(/\s/g, '_')
  }
  // Dots below characters, which questions about Chinese ask for.
  if (isSet(valueAt(properties, 'em'))) return text + emphasisMark
  if (['strike', 'dstrike'].some((line) => isOn(findChild(properties, line)))) return text + struckMark
  const shift = readShift(text, properties)
  return shift ? shiftText(text, shift) : text
}

/** Only such a font knows what its signs look like: the "p" of one is a π. */
const isSignFont = (properties?: XmlElement) =>
  /^(?:symbol|wingdings.*|webdings|mt extra)$/i.test(findChild(properties, 'rFonts')?.attributes.ascii ?? '')

const isSet = (value?: string) => value !== undefined && value !== 'none'

function readShift(text: string, properties?: XmlElement) {
  const place = valueAt(properties, 'vertAlign')
  if (place === 'superscript') return '^'
  if (place === 'subscript') return '_'
  // Some programs write a height instead, which others use to align words with pictures.
  const height = Number(valueAt(properties, 'position') ?? 0)
  if (!height || !/^[\w+−=()-]+$/.test(text)) return undefined
  return height > 0 ? '^' : '_'
}

function shiftText(text: string, shift: '^' | '_') {
  const signs = shift === '^' ? raised : lowered
  const characters = [...text]
  if (characters.every((character) => signs.has(character) || !character.trim())) {
    return characters.map((character) => signs.get(character) ?? character).join('')
  }
  return shift + (characters.length > 1 ? `(${text})` : text)
}
