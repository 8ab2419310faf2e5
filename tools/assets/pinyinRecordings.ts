import { execFileSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { pinyin } from 'pinyin-pro'
import { isSyllable, toTyped } from '../../src/sdk/elements/pinyin/pinyinText.ts'

/** What children say for the letters that begin syllables. */
const initialNames = 'bo po mo fo de te ne le ge ke he ji qi xi zhi chi shi ri zi ci si yi wu'.split(' ')

/** Finals are taught by themselves, in all tones. Many are written otherwise when they are a whole syllable. */
const finals = `
  a o e er ai ei ao ou an en ang eng i:yi u:wu ü:yu ui:wei iu:you ie:ye üe:yue in:yin un:wen ün:yun ing:ying ong:weng
  ia:ya iao:yao ian:yan iang:yang iong:yong ua:wa uai:wai uo:wo uan:wan uang:wang`
  .trim()
  .split(/\s+/)
  .map((entry) => entry.split(':'))

/** Every reading that some character has, as in "ma3". */
function spokenSyllables(): string[] {
  const first = 0x4e00
  const last = 0x9fa5
  const characters = Array.from({ length: last - first + 1 }, (_, index) => String.fromCodePoint(first + index))
  const readings = characters.flatMap((character) =>
    pinyin(character, { multiple: true, toneType: 'num', type: 'array' }),
  )
  return [...new Set(readings)].filter((reading) => /[1-4]$/.test(reading) && isSyllable(reading.slice(0, -1))).sort()
}

/** Without a tag and without a pause behind it, as there are many of them. */
function speak(syllable: string): Buffer {
  const speech = execFileSync('espeak-ng', ['-v', 'cmn-latn-pinyin+f3', '-s', '130', '-z', '--stdout', syllable])
  return execFileSync('lame', ['--quiet', '-t', '-m', 'm', '--resample', '16', '-b', '24', '-', '-'], { input: speech })
}

/** The files by their names, and which of them says what: initials, and syllables with the number of their tone. */
export function makePinyinRecordings() {
  const files = new Map<string, Buffer>()
  const record = (syllable: string) => {
    const recording = speak(syllable)
    const hash = createHash('md5').update(recording).digest('hex')
    files.set(`${hash}.mp3`, recording)
    return { hash, size: recording.length }
  }
  const tones = [1, 2, 3, 4]
  const table = Object.fromEntries([
    ...spokenSyllables().map((syllable) => [toTyped(syllable), record(syllable)]),
    ...finals.flatMap(([final, syllable = final]) =>
      tones.map((tone) => [toTyped(final) + tone, record(syllable + tone)]),
    ),
    ...initialNames.map((name) => [name.slice(0, -1), record(`${name}1`)]),
  ])
  return { files, table }
}
