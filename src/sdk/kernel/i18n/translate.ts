import { orvuDepsContainer } from '../di/container'
import { II18ner } from '../ids/II18ner'

/** The text of a key, or nothing on a page where the SDK isn't running. */
export function translate(key: string): string | undefined {
  return orvuDepsContainer.isBound(II18ner) ? orvuDepsContainer.get(II18ner).formatMessage(key) : undefined
}
