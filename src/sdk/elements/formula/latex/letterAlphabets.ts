/*
 * Letters whose form has a meaning, such as ℝ for the real numbers. Files hold them as characters of their own, which
 * every program can show.
 */
const alphabets = [
  { variant: 'double-struck', command: '\\mathbb', letters: '𝔸𝔹ℂ𝔻𝔼𝔽𝔾ℍ𝕀𝕁𝕂𝕃𝕄ℕ𝕆ℙℚℝ𝕊𝕋𝕌𝕍𝕎𝕏𝕐ℤ' },
  { variant: 'script', command: '\\mathcal', letters: '𝒜ℬ𝒞𝒟ℰℱ𝒢ℋℐ𝒥𝒦ℒℳ𝒩𝒪𝒫𝒬ℛ𝒮𝒯𝒰𝒱𝒲𝒳𝒴𝒵' },
  { variant: 'bold', command: '\\mathbf', letters: '𝐀𝐁𝐂𝐃𝐄𝐅𝐆𝐇𝐈𝐉𝐊𝐋𝐌𝐍𝐎𝐏𝐐𝐑𝐒𝐓𝐔𝐕𝐖𝐗𝐘𝐙𝐚𝐛𝐜𝐝𝐞𝐟𝐠𝐡𝐢𝐣𝐤𝐥𝐦𝐧𝐨𝐩𝐪𝐫𝐬𝐭𝐮𝐯𝐰𝐱𝐲𝐳' },
]

const plainLetter = (letter: string) => letter.normalize('NFKC')

const lettersByVariant = new Map(
  alphabets.map(({ variant, letters }) => [variant, new Map([...letters].map((each) => [plainLetter(each), each]))]),
)

/** A text in the characters of an alphabet. Those that it doesn't have stay as they are. */
export function inAlphabet(text: string, variant = ''): string {
  const letters = lettersByVariant.get(variant)
  return letters ? [...text].map((letter) => letters.get(letter) ?? letter).join('') : text
}

/** The LaTeX of a text that is all in one of the alphabets. */
export function latexOfAlphabet(text: string): string | undefined {
  const alphabet = text && alphabets.find(({ letters }) => [...text].every((letter) => letters.includes(letter)))
  return alphabet ? `${alphabet.command}{${plainLetter(text)}}` : undefined
}
