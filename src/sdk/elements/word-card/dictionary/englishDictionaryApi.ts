import { NetworkError, requestData } from '../../../courseware/requests/requestData'

/** What the dictionary says of a word. Lists come as JSON texts, with upper-case names. */
export interface ExactWordEntry {
  word: string
  /** The phonetic transcription. */
  pronounce: string
  /** Of the recording in the maker's storage; may be empty. */
  fileKey: string
  semantic?: string
}

export interface DictionaryWordEntry extends ExactWordEntry {
  id: string
  phrase?: string
  sentence?: string
  synonym?: string
}

/** The words, or why there are none: nothing when the service refused. */
export type DictionaryReply<Entry> = { content?: Entry[] } | 'Network error' | undefined

const RESULTS_SHOWN = 7
const anyVersion = { maxVersion: 0, minVersion: 0, index: 0 }

async function look<Entry>(path: string, query: object): Promise<DictionaryReply<Entry>> {
  try {
    const url = `/orvu/api/v1/englishdictionaries/words/${path}`
    return await requestData({ method: 'GET', url, params: { ...anyVersion, ...query } })
  } catch (error) {
    return error instanceof NetworkError ? 'Network error' : undefined
  }
}

export const englishDictionaryApi = {
  /** Words that begin like the text. */
  searchWords: (word: string) => look<DictionaryWordEntry>('mac', { pagesize: RESULTS_SHOWN, word }),

  preciseSearchWords: (words: string[]) =>
    look<ExactWordEntry>('precise/search/mac', { pagesize: words.length, words: words.join(',') }),
}

/** Nothing when there was no proper answer. */
export function entriesOf<Entry>(reply: DictionaryReply<Entry>): Entry[] | undefined {
  return typeof reply === 'object' && Array.isArray(reply.content) ? reply.content : undefined
}
