/*
 * Answers dictionary queries from a small fixed word list and supplies the files that go with it.
 * Both routes filter the list and send the matches through entryOf, which names the reading of a
 * word by a key. dictionaryFile takes such a key back and makes the sound, or draws a background
 * for keys with the public prefix. Nothing is stored: the same key gives the same bytes each time.
 */
import type { Routes } from '../frame/routes'
import { makePng, type Rgb } from '../png'
import { wordReading } from './demoMedia'

type Pair = [english: string, chinese: string]

interface Word {
  word: string
  pronounce: string
  /** Parts of speech, where they are known, with their meanings. */
  meanings: [string | null, string][]
  /**
   * entryOf treats the lists that are left out as empty.
   */
  phrases?: Pair[]
  sentences?: Pair[]
  synonyms?: string[]
  /** Nobody has read it aloud yet. */
  isSilent?: boolean
}

/**
 * Keep the words in lower case, because the search by beginning lowers what was typed but not
 * these. Answers follow this order, so put a word before longer ones that begin with it, as good
 * before goodbye.
 */
const words: Word[] = [
  {
    word: 'happy',
    pronounce: '/ˈhæpi/',
    meanings: [
      ['adj.', '快乐的；幸福的'],
      ['adj.', '满意的；乐意的'],
    ],
    phrases: [
      ['happy birthday', '生日快乐'],
      ['be happy with', '对……感到满意'],
      ['happy ending', '圆满的结局'],
    ],
    sentences: [
      ['Happy children make a happy school.', '快乐的孩子造就快乐的学校。'],
      ['I am happy to help you.', '我很乐意帮助你。'],
    ],
    synonyms: ['glad', 'cheerful'],
  },
  {
    word: 'glad',
    pronounce: '/ɡlæd/',
    meanings: [['adj.', '高兴的；乐意的']],
    phrases: [['be glad to', '乐于做……']],
    sentences: [['I am glad to see you.', '很高兴见到你。']],
    synonyms: ['happy'],
  },
  {
    word: 'cheerful',
    pronounce: '/ˈtʃɪəfl/',
    meanings: [['adj.', '高兴的；兴高采烈的']],
    sentences: [['She sang a cheerful song.', '她唱了一首欢快的歌。']],
    synonyms: ['happy', 'glad'],
  },
  {
    word: 'good',
    pronounce: '/ɡʊd/',
    meanings: [
      ['adj.', '好的；优秀的'],
      ['n.', '好处；善行'],
    ],
    phrases: [
      ['good morning', '早上好'],
      ['be good at', '擅长……'],
    ],
    sentences: [['Good morning, everyone!', '大家早上好！']],
  },
  {
    word: 'goodbye',
    pronounce: '/ˌɡʊdˈbaɪ/',
    meanings: [['int.', '再见']],
    sentences: [['She waved goodbye.', '她挥手告别。']],
  },
  {
    word: 'morning',
    pronounce: '/ˈmɔːnɪŋ/',
    meanings: [['n.', '早晨；上午']],
    phrases: [['in the morning', '在早上']],
    sentences: [['We read English every morning.', '我们每天早晨读英语。']],
  },
  {
    word: 'begin',
    pronounce: '/bɪˈɡɪn/',
    meanings: [['v.', '开始；着手']],
    phrases: [
      ['begin with', '以……开始'],
      ['to begin with', '首先'],
    ],
    sentences: [['Classes begin at eight.', '八点开始上课。']],
    synonyms: ['start'],
  },
  {
    word: 'start',
    pronounce: '/stɑːt/',
    meanings: [
      ['v.', '开始；出发'],
      ['n.', '开端'],
    ],
    synonyms: ['begin'],
  },
  {
    word: 'apple',
    pronounce: '/ˈæpl/',
    meanings: [['n.', '苹果']],
    phrases: [['apple tree', '苹果树']],
    sentences: [['An apple a day keeps the doctor away.', '一天一苹果，医生远离我。']],
  },
  { word: 'apple pie', pronounce: '', meanings: [[null, '苹果馅饼']], isSilent: true },
]

/**
 * Needs the exact spelling and gives undefined for a word that isn't listed.
 */
export const findWord = (word: string) => words.find((entry) => entry.word === word)

/**
 * Shared by entryOf and dictionaryFile, so that the key sent out is the key looked up.
 */
const readingKey = (word: string) => `dictionary/${word}`

/** Lists are texts of their own inside an entry, with capital names. */
function entryOf({ word, pronounce, meanings, phrases = [], sentences = [], synonyms = [], isSilent }: Word) {
  return {
    id: word,
    word,
    pronounce,
    fileKey: isSilent ? '' : readingKey(word),
    semantic: JSON.stringify(meanings.map(([PartOfSpeech, Semantic]) => ({ PartOfSpeech, Semantic }))),
    phrase: JSON.stringify(phrases.map(([Phrase, Translation]) => ({ Phrase, Translation }))),
    sentence: JSON.stringify(sentences.map(([Sentence, Translation]) => ({ Sentence, Translation }))),
    synonym: JSON.stringify(synonyms.length > 0 ? [{ Synonyms: synonyms }] : []),
  }
}

/** A sky over two hills, in a colour for each key. */
function drawBackground(key: string) {
  // The three characters after the prefix are read as a hexadecimal angle, so the key must go on
  // with hex digits there. Values up to 4095 do no harm, as the cosine repeats every 360 degrees.
  const hue = parseInt(key.slice('vellorax5_public/'.length).slice(0, 3), 16)
  // Stays between 220 and 252, so the sky is pale in any hue. The digits 078 mean 120 degrees:
  // green gets 252, red and blue 228 each.
  const tint = (turn: number) => 236 + 16 * Math.cos(((hue - turn) * Math.PI) / 180)
  return makePng(640, 360, (x, y): Rgb => {
    const near = 318 + 18 * Math.sin(x / 90)
    const far = 296 + 22 * Math.cos(x / 130)
    // The near hill is tested first because it covers the far one where they overlap.
    if (y > near) return [176, 222, 186]
    if (y > far) return [203, 235, 208]
    // Moves the colour towards white on the way down, by a quarter of the distance at y 180.
    const paler = (colour: number) => colour + ((255 - colour) * y) / 720
    return [paler(tint(0)), paler(tint(120)), paler(tint(240))]
  })
}

/** The files behind the keys that words and their pages name. */
export function dictionaryFile(key: string): Uint8Array | undefined {
  if (key.startsWith('vellorax5_public/')) return drawBackground(key)
  const found = words.find(({ word }) => readingKey(word) === key)
  // An unknown key gives undefined instead of a sound.
  return found && wordReading(found.word, 'female')
}

/** A small English-Chinese dictionary. */
export const dictionaryRoutes: Routes = {
  'GET /orvu/api/v1/englishdictionaries/words/mac': ({ query }) => {
    const beginning = query.word.trim().toLowerCase()
    // "Goo" finds good and goodbye, while a blank text matches the whole list.
    const found = words.filter(({ word }) => word.startsWith(beginning))
    // A missing pagesize leaves the list empty, since slice treats NaN as 0.
    return { content: found.slice(0, Number(query.pagesize)).map(entryOf) }
  },
  'GET /orvu/api/v1/englishdictionaries/words/precise/search/mac': ({ query }) => {
    const asked = query.words.split(',')
    // Whole words have to match, capitals included. The answer is in the order of the list, not of
    // the question, and leaves out unknown words.
    return { content: words.filter(({ word }) => asked.includes(word)).map(entryOf) }
  },
}
