/**
 * Writes the count of a list paragraph in the list's number format. writeNumber chooses a
 * converter by the name of the format; names it doesn't know give plain digits, and "none" gives
 * empty text.
 */
const chineseDigits = '零一二三四五六七八九'

function toChinese(count: number) {
  if (count >= 100) return String(count)
  const [tens, ones] = [Math.floor(count / 10), count % 10]
  // A single ten goes without its digit, and a zero is written only when it stands alone: 10 is 十,
  // 12 is 十二, 20 is 二十 and 0 is 零.
  return (tens > 1 ? chineseDigits[tens] : '') + (tens ? '十' : '') + (ones || !tens ? chineseDigits[ones] : '')
}

const romanSigns = { M: 1000, CM: 900, D: 500, CD: 400, C: 100, XC: 90, L: 50, XL: 40, X: 10, IX: 9, V: 5, IV: 4, I: 1 }

function toRoman(count: number): string {
  // Relies on the signs standing from large to small: 14 takes X, then the 4 that is left takes
  // IV, and 0 finds none and ends the recursion.
  const [sign, value] = Object.entries(romanSigns).find(([, size]) => size <= count) ?? []
  return sign ? sign + toRoman(count - value!) : ''
}

/** Z is followed by AA, BB and so on. */
const toLetters = (count: number) =>
  String.fromCharCode(65 + ((count - 1) % 26)).repeat(Math.floor((count - 1) / 26) + 1)

/** In the way that a list's format names in Word. */
export function writeNumber(count: number, format = 'decimal') {
  if (format === 'upperLetter') return toLetters(count)
  if (format === 'lowerLetter') return toLetters(count).toLowerCase()
  if (format === 'upperRoman') return toRoman(count)
  if (format === 'lowerRoman') return toRoman(count).toLowerCase()
  if (format.startsWith('decimalEnclosedCircle') && count <= 20) return String.fromCharCode(0x2460 + count - 1)
  if (/chinese|taiwanese|japaneseCounting|ideographDigital/.test(format)) return toChinese(count)
  return format === 'none' ? '' : String(count)
}
