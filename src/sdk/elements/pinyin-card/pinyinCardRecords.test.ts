/*
 * Opens cards from stored records and checks what the model holds and what is saved again. The
 * cases cover the clean-up of old texts, the recordings that are filled in, the lookup of a
 * recording for a word, and the width that follows from the text.
 */
import { expect, test } from 'vitest'
import { elementFile } from '../../testing/elementFile'
import { PinyinCardComponent } from './PinyinCardComponent'
import { pinyinCardCreator } from './pinyinCardCreator'
import type { PinyinCardModel } from './PinyinCardModel'

const coursewareOf = () => elementFile<PinyinCardModel>(PinyinCardComponent)

test('a stored text gets its recordings, and the card is as wide as the text', () => {
  const { open } = coursewareOf()
  // The stored width of 9 has to be ignored. A height of 340 draws the card at twice its size: the
  // text needs 201, so the width becomes 402.
  const card = open({ Id: '1', Width: 9, Height: 340, Pinyin: 'LV&#xD;si', TonePinyin: 'Lv&#xD;sī' })
  const { pinyin, tonePinyin, pronounceList, width } = card.data.getSome([
    'pinyin',
    'tonePinyin',
    'pronounceList',
    'width',
  ])
  expect([pinyin, tonePinyin]).toEqual(['lü si', 'lü sī'])
  // Nobody says "lǖ" or "sí".
  expect(pronounceList.map(({ toneName }) => toneName)).toEqual(['lǘ', 'lǚ', 'lǜ', 'sī', 'sǐ', 'sì'])
  expect(width / 2).toBeGreaterThan(170)
})

test('a card comes out of the file as it went in', () => {
  const { open, save } = coursewareOf()
  const Brushes = ['#ff0000ff', '#ff00ff00'].map((ColorBrush) => ({ Item: { ColorBrush } }))
  const text = { Pinyin: 'lv', TonePinyin: 'lǚ', IsTonePinyinsVisible: 'True' }
  const look = { Brushes, LineColor: { ColorBrush: '#ff888888' }, Opacity: '0.5' }
  const saved = save(open({ Id: '1', Height: 170, ...text, ...look }))
  expect(saved).toMatchObject({ ...text, ...look, Opacity: 0.5 })
  // "lü" has no first tone in the list, so the third tone is at index 1.
  expect(saved.PronounceList[1]).toEqual({
    Pronounce: { Name: 'lv3', ToneName: 'lv3', Source: expect.stringMatching(/^id:\/\/\w{32}$/) },
  })
  // What was saved once must not change when it is read and saved again.
  expect(save(open({ ...saved, Id: '2' }))).toEqual({ ...saved, Id: '2' })
})

test('a syllable without a mark sounds in its first tone, or not at all', () => {
  const card = coursewareOf().open({ Id: '1', Height: 170, Pinyin: 'hao neng b', TonePinyin: 'hao neng b' })
  const recordings = card.data.get('pronounceList')
  const tonesOf = (word: string) => {
    const address = card.ctrlElement.getSourceFromPronounceList(word)
    // Goes back from the address to the recording, so that the expectation can name tones instead
    // of addresses.
    return recordings.find(({ source }) => source.url === address)?.toneName
  }
  // "neng" has no recording in the first tone and finds nothing, though "néng" does.
  expect(['hao', 'hǎo', 'neng', 'néng', 'b'].map(tonesOf)).toEqual(['hāo', 'hǎo', undefined, 'néng', 'b'])
})

test('a new card is a square without text', () => {
  const card = coursewareOf().show(pinyinCardCreator({ x: 0, y: 0, width: 170, height: 170 }))
  // An empty text still counts as one word without ink. It gets the whole minimum of 146, and the
  // padding of 24 makes 170.
  expect(card.data.getSome(['tonePinyin', 'width'])).toEqual({ tonePinyin: '', width: 170 })
})
