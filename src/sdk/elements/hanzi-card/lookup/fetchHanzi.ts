import { coursewareRequest, readLimit, type CoursewareCall } from '../../../courseware/requests/coursewareRequest'
import { hanziLogger } from '../hanziLogger'
import type { HanziGlyph, HanziInfo } from '../records/HanziInfo'

const FONT = 'dravoCN'
const STROKES_WITHIN_MS = 3000

interface TransformReply {
  richText?: { data?: Record<string, HanziGlyph> }
  hanziStroke?: { data?: Record<string, CharacterEntry> }
}

interface CharacterEntry {
  pinyin?: string
  /** With commas between. */
  pinyinList?: string
  radical?: string
  strokeCount?: number
  audioUrlList?: Record<string, string>
  strokesPath?: string | string[]
  order?: (string | number)[]
}

interface StrokesReply {
  content?: { geometry?: string; strokeOrder?: string }[]
}

interface Strokes {
  strokesPath: string[]
  order: number[]
}

/** All about the characters of a text, in their order. */
export async function fetchHanziTransform(text: string): Promise<HanziInfo[]> {
  const characters = [...text]
  const font = { fontFamily: FONT, fontStyle: 'Normal', fontWeight: 'Normal' }
  const reply = await answerOf<TransformReply>({
    method: 'POST',
    url: '/orvu/transform',
    data: {
      richText: { data: characters.map((character) => ({ ...font, text: character })) },
      hanziStroke: { data: characters.map((character) => ({ text: character })) },
    },
    // Nobody can write on in a card until its characters are there.
    signal: readLimit(),
  })
  try {
    return await Promise.all(characters.map((hanzi) => readHanzi(hanzi, reply)))
  } catch (error) {
    hanziLogger().warn(`The courseware service described the characters "${text}" in a form that can't be read.`, error)
    return []
  }
}

async function readHanzi(hanzi: string, reply: TransformReply = {}): Promise<HanziInfo> {
  const entry = reply.hanziStroke?.data?.[hanzi] ?? {}
  const { strokesPath, order } = await newestStrokes(hanzi, entry)
  return {
    _type: 'HanziInfo',
    hanzi,
    pinyin: entry.pinyin,
    pinyinList: piecesOf(entry.pinyinList, ','),
    radical: entry.radical,
    strokeCount: entry.strokeCount,
    pinyinAudioList: entry.audioUrlList,
    pathInfo: reply.richText?.data?.[`${FONT}_${hanzi}`],
    strokeInfo: { strokesPath },
    order,
  }
}

/** The collection of strokes is kept up more often than the rest, but says nothing of characters that aren't in it. */
async function newestStrokes(hanzi: string, entry: CharacterEntry): Promise<Strokes> {
  const known = {
    strokesPath: [entry.strokesPath].flat().flatMap((paths) => piecesOf(paths, '&')),
    order: toOrder(entry.order),
  }
  if (known.strokesPath.length === 0) return known
  const newest = await fetchHanziStrokes(hanzi)
  return newest && newest.strokesPath.join() !== known.strokesPath.join() ? newest : known
}

async function fetchHanziStrokes(word: string): Promise<Strokes | undefined> {
  const reply = await answerOf<StrokesReply>({
    method: 'GET',
    url: '/orvu/api/v1/chineseStroke/strokes',
    params: { maxVersion: 0, minVersion: 0, index: 0, pagesize: 1, word },
    // The character is known already, and somebody waits to write on.
    signal: AbortSignal.timeout(STROKES_WITHIN_MS),
  })
  if (!reply) return undefined
  const { geometry, strokeOrder } = reply.content?.[0] ?? {}
  return { strokesPath: piecesOf(geometry, '&'), order: toOrder(piecesOf(strokeOrder, ' ')) }
}

/** Characters that the service can't be asked for now stay bare. They are looked up again with the next courseware. */
async function answerOf<Reply>(call: CoursewareCall): Promise<Reply | undefined> {
  return coursewareRequest<Reply>(call).then(
    ({ data }) => data,
    () => undefined,
  )
}

const piecesOf = (text = '', separator: string) => text.split(separator).filter(Boolean)

const toOrder = (entries: (string | number)[] = []) => entries.map((entry) => Math.trunc(Number(entry)) || 0)
