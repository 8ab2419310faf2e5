import { unescape } from 'lodash-es'
import type { PoemPageData } from './PoemPageModel'

/** Characters of the longest line that a verse has, with its punctuation. */
const LONGEST_VERSE = 22

/** Whether the work has verses, which stand in the middle of the page. Old pages don't say, but their first line does. */
export function isShi(data: PoemPageData): boolean {
  const kind = data.getIn('kind')
  if (kind) return kind === 'shi'
  const text = data.getIn('editors')?.[0]?.richText.text ?? ''
  const firstLine = unescape(text).replaceAll(/&nbsp;|\s/g, '')
  return firstLine.length > 0 && firstLine.length <= LONGEST_VERSE
}
