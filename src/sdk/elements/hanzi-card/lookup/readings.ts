import { findPinyinAudio } from '../../pinyin/pinyinRecordings'
import { toNumbered, toTyped, type Pronounce } from '../../pinyin/pinyinText'
import type { HanziInfo } from '../records/HanziInfo'

/** The program's own recordings of readings with tone marks, under the names that files have. */
export const buildHanziPronounceList = (readings: string[]): Pronounce[] =>
  [...new Set(readings)].flatMap((reading) => findPinyinAudio(toTyped(toNumbered(reading))) ?? [])

/** Where a reading of the character can be heard: as the courseware service has it, or else as the program does. */
export function recordingOf({ pinyin, pinyinAudioList }: HanziInfo, reading = pinyin): string | undefined {
  if (!reading) return undefined
  return pinyinAudioList?.[reading] ?? buildHanziPronounceList([reading])[0]?.source.url
}
