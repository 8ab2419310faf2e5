const chineseClosing = '，。、；：！？）》】」』〉〕'
const chineseOpening = '（《【「『〈〔'
/** Never at the start of a line. */
const closing = new Set(`${chineseClosing}”’·％,.;:!?)]}%`)
/** Never at the end of a line. */
const opening = new Set(`${chineseOpening}“‘([{`)
const endsWord = new Set(chineseClosing)
const startsWord = new Set(chineseOpening)
const whiteSpace = /\s/

/**
 * Lets punctuation go with what it closes or opens. Chinese marks are written without spaces, so words may end behind
 * and begin before them.
 */
export function joinPunctuation(chars: readonly string[], wordEnds: number[]) {
  for (let index = chars.length - 2; index >= 0; index--) {
    const isWord = wordEnds[index] > index + 1
    wordEnds[index] = staysWith(chars[index], chars[index + 1], isWord) ? wordEnds[index + 1] : index + 1
  }
}

function staysWith(char: string, next: string, isWord: boolean): boolean {
  if (closing.has(next)) return !whiteSpace.test(char)
  if (opening.has(char)) return !whiteSpace.test(next)
  return isWord && !endsWord.has(char) && !startsWord.has(next)
}
