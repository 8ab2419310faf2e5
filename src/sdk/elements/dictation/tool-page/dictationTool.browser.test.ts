import { afterEach, expect, test, vi } from 'vitest'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { testStage } from '../../../testing/testStage'
import { ChineseDictationCardComponent, DictationCardComponent } from '../DictationComponent'
import { dictationStageTool } from './dictationStageTool'

let stage: ReturnType<typeof testStage>
afterEach(() => {
  vi.unstubAllGlobals()
  stage.close()
})

const frame = () => document.querySelector<HTMLIFrameElement>('#orvu_dictation_id-iframe')

/** As if the teacher had picked two words in each of the languages. */
function pick(languages: string[], address: (word: string) => string) {
  const params = languages.map((language) => {
    const words = ['a', 'b'].map((word) => {
      const reading = address(`${language}-${word}`)
      return { id: word, word, unitCode: 'u', americanVideoFemale: reading, americanVideoMale: reading }
    })
    const setting = { soundEffect: 'male', time: 1, interval: 5, mode: 'order' }
    return JSON.stringify({ language, count: 2, setting, user: {}, units: [{ title: language, unitCode: 'u', words }] })
  })
  const data = JSON.stringify({ name: 'InsertDictations', params })
  window.dispatchEvent(new MessageEvent('message', { data, origin: location.origin, source: frame()!.contentWindow }))
}

function openTool() {
  stage = testStage({
    slides: 1,
    editMode: 'edit',
    components: [DictationCardComponent, ChineseDictationCardComponent],
  })
  dictationStageTool.onClick!()
  return () => stage.kernel.get(ISlideService).getAllElementsType()
}

test('each dictation that is picked becomes a card of its language, in a step of its own', async () => {
  const types = openTool()
  pick(['english', 'chinese'], (word) => `data:audio/mp3,${word}`)
  await expect.poll(frame).toBe(null)
  expect(types()).toEqual(['DictationCard', 'ChineseDictationCard'])
  stage.kernel.get(IHistoryService).undo()
  expect(types()).toEqual(['DictationCard'])
})

test('nothing is inserted when the teacher cancels the download', async () => {
  const types = openTool()
  pick(['english'], (word) => `data:audio/mp3,cancelled-${word}`)
  document.querySelector<HTMLElement>('.download-progress-cancel')!.click()
  await expect.poll(frame).toBe(null)
  expect(types()).toEqual([])
})

test('the words stay on the page when their readings can not be fetched', async () => {
  const types = openTool()
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  pick(['english'], (word) => `/missing/${word}.mp3`)
  await expect
    .poll(() => document.querySelector('.transform-dialog-content')?.textContent)
    .toContain('听写音频加载失败')
  expect([types(), frame() !== null]).toEqual([[], true])
  document.querySelector<HTMLElement>('.transform-footer-container button')!.click()
  document.querySelector<HTMLElement>('.orvu__third-part-header-close')!.click()
  await expect.poll(frame).toBe(null)
})
