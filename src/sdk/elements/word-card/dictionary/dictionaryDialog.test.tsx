/*
 * Tests the dictionary dialog through the page, against a courseware service started for each
 * test. The helper open shows the dialog and returns the means to type, press Enter and read what
 * is shown. Inserted words are gathered in words through the callback keep. As searches and
 * insertions are asynchronous, most expectations poll until they hold.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../../../standins/courseware/coursewareService'
import { startStandIn, type RunningStandIn } from '../../../../../standins/testing'
import { testPage } from '../../../testing/testCourseware'
import type { WordCardPayload } from '../wordContent'
import { englishDictionaryApi } from './englishDictionaryApi'
import { openEnglishDictionaryDialog, type EnglishDictionaryDialogOptions } from './openEnglishDictionaryDialog'

let service: RunningStandIn
let words: WordCardPayload[]
const keep = (word: WordCardPayload) => void words.push(word)

// The list is emptied and the page pointed at the new service before a dialog can search.
beforeEach(async () => {
  words = []
  service = await startStandIn(createCoursewareService({ withDemo: false }))
  testPage({ service: service.url })
})
afterEach(async () => {
  // A test may have closed the dialog already, hence the optional click.
  document.querySelector<HTMLElement>('[aria-label="关闭"]')?.click()
  // The next test finds its dialog by class name, so the old one must be gone first.
  await expect.poll(() => document.querySelector('.orvu__dictionary')).toBeNull()
  vi.unstubAllGlobals()
  await service.close()
})

function open(options: EnglishDictionaryDialogOptions) {
  openEnglishDictionaryDialog(options)
  const input = document.querySelector<HTMLInputElement>('.orvu__dictionary input')!
  // React keeps track of values set on the input itself and would ignore the event as no change.
  // The setter of the prototype goes around that.
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!
  return {
    input,
    type(text: string) {
      setValue.call(input, text)
      input.dispatchEvent(new Event('input', { bubbles: true }))
    },
    // The input listens for keydown. The listener on the document waits for keyup and isn't
    // reached by this.
    pressEnter: () => input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })),
    shown: () => document.querySelector('.orvu__dictionary')?.textContent ?? '',
  }
}

test('a word without a part of speech has its meaning alone', async () => {
  const { type, pressEnter, shown } = open({ onInsertWordCard: keep })
  type('apple pie')
  await expect.poll(shown).toContain('苹果馅饼')
  // The missing part of speech is null in the entry and must not turn into text.
  expect(shown()).not.toContain('null')
  pressEnter()
  await expect.poll(() => words.map(({ semantics }) => semantics)).toMatchObject([[{ semantic: '苹果馅饼' }]])
})

test('makes cards with all about a word, one after the other', async () => {
  const { input, type, pressEnter, shown } = open({ onInsertWordCard: keep })
  type('happy')
  await expect.poll(shown).toContain('快乐的')
  pressEnter()
  await expect.poll(() => words).toHaveLength(1)
  // Synonyms are taken out and compared below in a shorter form.
  const [{ synonym, ...happy }] = words
  expect(happy).toMatchObject({
    word: 'happy',
    soundmark: '/ˈhæpi/',
    currentContentType: 'Semantic',
    pronounceSource: { _type: 'BlobUri', _extraInfo: { extension: '.mp3' } },
    semantics: [{ semantic: 'adj.  快乐的；幸福的\r\nadj.  满意的；乐意的' }],
  })
  expect(happy.pronounceFileName).toMatch(/^[\da-f]{32}\.mp3$/)
  // In synonyms the part of speech stands directly before the meaning, unlike in the definitions
  // above, where a separator comes between.
  expect(synonym.map(({ word, semantics }) => [word, semantics[0].semantic])).toEqual([
    ['glad', 'adj.高兴的；乐意的'],
    ['cheerful', 'adj.高兴的；兴高采烈的'],
  ])

  // Without isAddMode and closeAfterAdd the dialog stays open and is emptied for the next word.
  await expect.poll(() => input.value).toBe('')
  type('good')
  await expect.poll(shown).toContain('goodbye')
  pressEnter()
  // "goodbye" is among the results too, but Enter takes the word that was typed.
  await expect.poll(() => words.map(({ word }) => word)).toEqual(['happy', 'good'])
})

test('Enter before the answer takes the typed word once it is found, and else waits for a choice', async () => {
  const { type, pressEnter, shown } = open({ onInsertWordCard: keep })
  // "happy" is in the dictionary and is inserted once the answer comes. "goo" only begins other
  // words, so the list stays as it was.
  for (const text of ['happy', 'goo']) {
    type(text)
    pressEnter()
    await expect.poll(() => words.map(({ word }) => word)).toEqual(['happy'])
  }
  // Seeing the results proves that the answer has come; only then does the unchanged count mean
  // anything.
  await expect.poll(shown).toContain('goodbye')
  expect(words).toHaveLength(1)
})

test('takes English only, and gives a word back that the dictionary lacks', async () => {
  const { input, type, shown } = open({ isAddMode: true, onInsertWord: keep })
  type('zzz')
  await expect.poll(shown).toContain('未搜索到单词，你可以添加单词进行编辑')
  type('zzz你')
  // The whole change is refused, and the field falls back to the last accepted text.
  await expect.poll(() => input.value).toBe('zzz')
  // The notice has to go, so that the next one surely belongs to "zzzz".
  await expect.poll(shown).not.toContain('未搜索到')
  type('zzzz')
  await expect.poll(shown).toContain('未搜索到')
  document.querySelector<HTMLElement>('.orvu__dictionary .notice button')!.click()
  await expect.poll(() => words).toMatchObject([{ word: 'zzzz', pronounceFileName: '', synonym: [] }])
  // In add mode one word is all that is asked for, and the dialog closes.
  expect(shown()).toBe('')
})

test('offline it offers a card without the dictionary', async () => {
  const offline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const { type } = open({ onInsertWordCard: keep })
  type('good')
  const notice = () => document.querySelector('.orvu__dictionary .notice')?.textContent
  await expect.poll(notice).toBe('网络异常，请重试或创建单词卡')
  offline.mockRestore()
})

test('the magnifying glass finds what a failed search has missed', async () => {
  const { type, shown } = open({ onInsertWordCard: keep })
  // entriesOf finds no entries in this reply. The browser still counts as online, so the notice
  // speaks of a word not found.
  const failing = vi.spyOn(englishDictionaryApi, 'searchWords').mockResolvedValue('Network error')
  type('good')
  await expect.poll(shown).toContain('未搜索到')
  // The real search must be back before the click. The text stays the same, so it is the button
  // alone that searches again.
  failing.mockRestore()
  document.querySelector<HTMLElement>('.orvu__dictionary [aria-label="搜索"]')!.click()
  await expect.poll(shown).toContain('goodbye')
})
