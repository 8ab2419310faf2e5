import { probeAudio } from '../../../kernel/media/mediaFileInfo'
import { uriAdapter } from '../../../model/uriAdapter'
import type { BlobUri, HttpUri } from '../../../save-info/links/links'
import { downloadProgress } from '../../../ui/tool-window/downloadProgress'
import type { DictationPageData, PageWord, WordResources } from './dictationPageData'

const TICKS_PER_SECOND = 10_000_000

/** Gets one reading into the courseware. */
export type FetchReading = (address: string) => Promise<BlobUri | HttpUri>

export const downloadReading: FetchReading = (address) => uriAdapter.createUriByHttpUrl(address, '.mp3')

async function fetchWord(word: PageWord, fetchReading: FetchReading): Promise<WordResources> {
  const femaleAudioUri = await fetchReading(word.americanVideoFemale)
  const { duration } = await probeAudio(femaleAudioUri.url)
  const maleAudioUri = await fetchReading(word.americanVideoMale)
  return { femaleAudioUri, maleAudioUri, duration: Math.round(duration * TICKS_PER_SECOND) }
}

const showProgress = (percent: number) => downloadProgress.show(`正在下载听写音频 ${percent}%`)

/**
 * Takes the readings of all words into the courseware, one word after the other. Nothing when the teacher cancels,
 * which takes effect after the word in hand.
 */
export async function downloadReadings(
  dictations: readonly DictationPageData[],
  fetchReading: FetchReading,
): Promise<Map<PageWord, WordResources> | undefined> {
  const words = dictations.flatMap(({ units }) => units.flatMap((unit) => unit.words))
  const resources = new Map<PageWord, WordResources>()
  showProgress(0)
  try {
    for (const word of words) {
      resources.set(word, await fetchWord(word, fetchReading))
      if (!downloadProgress.isOpen()) return undefined
      showProgress(Math.round((100 * resources.size) / words.length))
    }
    return resources
  } finally {
    downloadProgress.close()
  }
}
