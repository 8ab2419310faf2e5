import recordings from '../../assets/pinyinRecordings.json'
import { assetAddress } from '../../assets/sdkAssets'
import {
  applyToneNumber,
  hasToneMark,
  isSyllable,
  stripToneMarks,
  toNumbered,
  toTyped,
  type Pronounce,
} from './pinyinText'

const tones = [1, 2, 3, 4]

/** Nothing when nobody says it so. `name` is a syllable with the number of its tone, or an initial. */
export function findPinyinAudio(name: string): Pronounce | undefined {
  const recording = (recordings as Partial<Record<string, { hash: string; size: number }>>)[toTyped(name)]
  if (!recording) return undefined
  const extension = '.mp3'
  const { hash, size } = recording
  const url = assetAddress(hash + extension)
  const source = { _type: 'HttpUri', hash, url, _extraInfo: { size, extension } } as const
  return { _type: 'Pronounce', name, toneName: applyToneNumber(name)!, source }
}

/** A syllable that is spoken in the tone that it is marked with, if any. Only these can change their tone. */
export const isToneSyllable = (word: string) =>
  isSyllable(word) && (!hasToneMark(word) || findPinyinAudio(toNumbered(word)) !== undefined)

/** Each syllable of the text in all tones in which it is spoken, and the initials that stand alone. */
export function buildPronounceList(text: string): Pronounce[] {
  const words = text.split(' ').map((word) => (isToneSyllable(word) ? stripToneMarks(word) : word))
  return [...new Set(words)].flatMap((word) => {
    const names = isSyllable(word) ? tones.map((tone) => word + tone) : [word]
    return names.flatMap((name) => findPinyinAudio(name) ?? [])
  })
}
