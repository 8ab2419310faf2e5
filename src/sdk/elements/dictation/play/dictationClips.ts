import { sdkAssets } from '../../../assets/sdkAssets'
import type { AssetKey } from '../../../assets/AssetKey'
import type { DictationWord, ReadingEffect, Readings, SettingInfo } from '../records/dictationRecords'

const clip = (name: string, voice: string) =>
  sdkAssets[`orvu_images_dictation_audio_Ready_${name}_${voice}` as AssetKey]

/** A recorded prompt, in the same form as a word. */
const promptOf = (name: string): Readings => ({
  maleDownloadAudioUrl: clip(name, 'male'),
  femaleDownloadAudioUrl: clip(name, 'female'),
})

/** Where the voices take turns, prompts are male. */
function getVoiceAudioUrl(effect: ReadingEffect, { femaleDownloadAudioUrl, maleDownloadAudioUrl }: Readings): string {
  return effect === 'female' ? femaleDownloadAudioUrl : maleDownloadAudioUrl
}

export const promptUrl = (effect: ReadingEffect, name: string) => getVoiceAudioUrl(effect, promptOf(name))

/** Lets the teacher hear the volume. */
export const helloUrl = (effect: ReadingEffect, isChinese: boolean) =>
  isChinese ? sdkAssets.orvu_images_dictation_audio_Ready_hello_chinese : promptUrl(effect, 'hello')

/** The clips that say a whole number in Chinese, up to 999. Larger ones are said digit by digit. */
export function numberClips(number: number): string[] {
  if (number === 2) return ['liang']
  // Spoken as one.
  if (number === 10 || number === 15) return [String(number)]
  const digits = [...String(number)]
  if (digits.length > 3) return digits
  const [units, tens, hundreds] = digits.reverse()
  const rest = units === '0' ? [] : [units]
  if (tens === undefined) return [units]
  if (hundreds === undefined) return [tens, '10', ...rest]
  if (tens === '0') return [hundreds, '100', ...(rest.length > 0 ? ['0', ...rest] : [])]
  return [hundreds, '100', tens, '10', ...rest]
}

/** Says how many words there are, how often each is read and how long the class has for writing. */
export function getPrepareAudioList(
  { readingEffect, readingFrequency, readingInterval }: SettingInfo,
  wordCount: number,
): string[] {
  return [
    'sdictation',
    ...numberClips(wordCount),
    'dictation',
    'stick',
    ...numberClips(readingFrequency),
    'tick',
    'sinterval',
    ...numberClips(readingInterval),
    'interval',
    'startdictation',
  ].map((name) => promptUrl(readingEffect, name))
}

/** All readings of one word. Where the voices take turns, the male one begins. */
export function getWordAudioList({ readingEffect, readingFrequency }: SettingInfo, word: DictationWord): string[] {
  return Array.from({ length: readingFrequency }, (_, index) => {
    if (readingEffect !== 'mixed') return getVoiceAudioUrl(readingEffect, word)
    return getVoiceAudioUrl(index % 2 === 0 ? 'male' : 'female', word)
  })
}
