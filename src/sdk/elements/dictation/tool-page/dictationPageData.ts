/*
 * Translates a dictation between the form of the tool page and that of the card. toCardContent()
 * takes what the page sends, and buildSyncDictationMessage() sends a card's content back. The
 * values stay the same under other names, so a new field needs a line in both directions. The
 * audio resources exist only on the card's side: the caller supplies them on the way in, and they
 * are left out on the way out.
 */
import type { Link } from '../../../save-info/links/links'
import type { DictationCardModel } from '../DictationCardModel'
import type { DictationContent, DictationUnit, ReadingEffect } from '../records/dictationRecords'

export interface PageWord {
  id: string
  word: string
  phoneticSymbol?: string
  unitCode: string
  /**
   * Becomes the word's interpretation on the card; null and a missing value both become undefined
   * there.
   */
  wordDesc?: string | null
  /** Where the page serves the readings. */
  americanVideoFemale: string
  /**
   * Despite the name, the address of an audio reading, for Chinese words too.
   */
  americanVideoMale: string
}

/** A dictation as the tool page sends and takes it. */
export interface DictationPageData {
  /** Anything but "english" means Chinese. */
  language: string
  count: number
  /**
   * The field time is a number of readings and interval is in seconds: time 2 and interval 5 mean
   * that each word is read twice, with five seconds for writing.
   */
  setting: { soundEffect: ReadingEffect; time: number; interval: number; mode: string }
  user: { gradeName: string; stageName: string; versionName: string }
  units: { title: string; unitCode: string; words: PageWord[] }[]
}

/** The readings of a word as resources of the courseware. */
export interface WordResources {
  femaleAudioUri: Link
  maleAudioUri: Link
  /** In ticks. */
  duration: number
}

/**
 * resourcesOf() is called once for each word and must answer at once, so the resources have to be
 * ready before. Its result is spread first, so the fields listed after it win. The rest of a unit,
 * its title and code, is copied as it is.
 */
export function toCardContent(
  { count, setting, user, units }: DictationPageData,
  resourcesOf: (word: PageWord) => WordResources,
): DictationContent {
  return {
    count,
    settingInfo: {
      readingEffect: setting.soundEffect,
      readingFrequency: setting.time,
      readingInterval: setting.interval,
      readingMode: setting.mode,
      _type: 'SettingInfo',
    },
    materialInfo: {
      grade: user.gradeName,
      stage: user.stageName,
      version: user.versionName,
      _type: 'MaterialInfo',
    },
    unitsInfos: units.map(({ words, ...unit }): DictationUnit => ({
      ...unit,
      wordsInfos: words.map((word) => ({
        ...resourcesOf(word),
        femaleDownloadAudioUrl: word.americanVideoFemale,
        maleDownloadAudioUrl: word.americanVideoMale,
        phoneticSymbol: word.phoneticSymbol,
        unitCode: word.unitCode,
        word: word.word,
        wordId: word.id,
        wordInterpretation: word.wordDesc ?? undefined,
        _type: 'DictationWord',
      })),
      _type: 'DictationUnit',
    })),
  }
}

/** Opens the tool page on the words of a card. */
export function buildSyncDictationMessage({ data, isChinese }: DictationCardModel) {
  // The count is passed on as stored and not worked out from the units, so it can differ from the
  // number of words sent.
  const { count, settingInfo, materialInfo, unitsInfos } = data.getSome([
    'count',
    'settingInfo',
    'materialInfo',
    'unitsInfos',
  ])
  const payload: DictationPageData = {
    language: isChinese ? 'chinese' : 'english',
    count,
    setting: {
      mode: settingInfo.readingMode,
      soundEffect: settingInfo.readingEffect,
      interval: settingInfo.readingInterval,
      time: settingInfo.readingFrequency,
    },
    user: { versionName: materialInfo.version, stageName: materialInfo.stage, gradeName: materialInfo.grade },
    units: unitsInfos.map(({ title, unitCode, wordsInfos }) => ({
      title,
      unitCode,
      words: wordsInfos.map((word) => ({
        id: word.wordId,
        unitCode: word.unitCode,
        word: word.word,
        phoneticSymbol: word.phoneticSymbol,
        // The page looks the meaning up again.
        wordDesc: null,
        americanVideoFemale: word.femaleDownloadAudioUrl,
        americanVideoMale: word.maleDownloadAudioUrl,
      })),
    })),
  }
  return { type: 'SyncDictation', payload }
}
