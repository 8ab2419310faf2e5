import type { Link } from '../../../save-info/links/links'

export type ReadingEffect = 'male' | 'female' | 'mixed'

/** How a dictation is read, as chosen on the tool page. */
export interface SettingInfo {
  _type: 'SettingInfo'
  readingEffect: ReadingEffect
  /** How often each word is read. */
  readingFrequency: number
  /** Seconds for writing a word down. */
  readingInterval: number
  /** "order" lists the answers by unit. The words are always read in the order in which they are stored. */
  readingMode: string
}

/** The textbook that the words come from. */
export interface MaterialInfo {
  _type: 'MaterialInfo'
  grade: string
  stage: string
  version: string
}

/** Addresses of the same words in two voices. */
export interface Readings {
  maleDownloadAudioUrl: string
  femaleDownloadAudioUrl: string
}

export interface DictationWord extends Readings {
  _type: 'DictationWord'
  word: string
  wordId: string
  unitCode: string
  phoneticSymbol?: string
  wordInterpretation?: string
  /** The readings as resources of the courseware. They are played from their web addresses. */
  maleAudioUri: Link
  femaleAudioUri: Link
  /** Length of the female reading in ticks. */
  duration: number
}

export interface DictationUnit {
  _type: 'DictationUnit'
  title: string
  unitCode: string
  wordsInfos: DictationWord[]
}

/** What a dictation card is about, beside its title. */
export interface DictationContent {
  /** As the tool page counted the words. */
  count: number
  settingInfo: SettingInfo
  materialInfo: MaterialInfo
  unitsInfos: DictationUnit[]
}
