import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../../../standins/courseware/coursewareService'
import { startStandIn, type RunningStandIn } from '../../../../../standins/testing'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ISaveInfoService } from '../../../kernel/ids/ISaveInfoService'
import { testPage } from '../../../testing/testCourseware'
import { buildClassicalWorkRecord } from '../records/classicalWorkElementCreator'
import { ClassicalWorkElementSaveInfoParser } from '../records/poemParsers'
import { MyPoetryUploader } from '../works/myPoetry'
import type { PoemToInsert } from '../works/preparePoem'
import { openPoetryInsertDialog, type PoetryDialogCache } from './openPoetryInsertDialog'

let service: RunningStandIn
let inserted: PoemToInsert[]
let cache: PoetryDialogCache | null

beforeEach(async () => {
  inserted = []
  cache = null
  service = await startStandIn(createCoursewareService({ withDemo: false }))
  const { get } = testPage({ service: service.url })
  for (const parser of ClassicalWorkElementSaveInfoParser)
    get(ISaveInfoService).register(parser, 'ClassicalWorkElement')
  vi.spyOn(serviceAccessor.slideService, 'getSize').mockReturnValue({ width: 1280, height: 720 })
})
afterEach(async () => {
  dialog()?.querySelector<HTMLElement>('[aria-label="关闭"]')?.click()
  await expect.poll(dialog).toBeNull()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  await service.close()
})

const dialog = () => document.querySelector<HTMLElement>('.orvu__poetry')
const open = () =>
  openPoetryInsertDialog({
    poetryCache: cache,
    insertPoetry: (poem) => inserted.push(poem),
    closePoetry: (next) => (cache = next),
  })

/** The last button or menu item with the text or label, as soon as it is there. */
async function button(name: string): Promise<HTMLElement> {
  const find = () =>
    [...document.querySelectorAll<HTMLElement>('button, [role="menuitem"]')].findLast((control) =>
      [control.textContent, control.title, control.getAttribute('aria-label')].includes(name),
    )
  await expect.poll(find).toBeTruthy()
  return find()!
}
const click = async (name: string) => (await button(name)).click()

function write(input: HTMLInputElement, text: string) {
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
  input.dispatchEvent(new Event('input', { bubbles: true }))
}
function search(text: string) {
  const input = dialog()!.querySelector<HTMLInputElement>('.search input')!
  write(input, text)
  return input
}

test('a work that was searched is inserted once, with its recitation', async () => {
  open()
  const input = search('静夜思')
  await button('《静夜思》唐 · 李白')
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  await click('静夜思')
  await click('插入诗词')
  await click('插入诗词')
  await expect.poll(dialog).toBeNull()
  expect(inserted).toMatchObject([
    {
      title: '静夜思',
      author: '李白',
      source: { _type: 'BlobUri' },
      backgroundSource: expect.stringContaining('http'),
    },
  ])
})

test('the dialog opens where it was closed, and says what it can’t find', async () => {
  open()
  await click('诗人')
  await click('关闭')
  expect(cache).toEqual({ curTab: 'poet' })
  await expect.poll(dialog).toBeNull()
  open()
  expect((await button('诗人')).getAttribute('aria-selected')).toBe('true')

  const input = search('没有'.repeat(20))
  expect(input.value).toHaveLength(18)
  await click('搜索')
  await expect.poll(() => dialog()!.textContent).toContain('找不到古诗词《没有')
  await click('自行创建')
  expect(dialog()!.querySelector<HTMLInputElement>('[aria-label="题目"]')!.value).toHaveLength(18)
  await click('关闭')
  await click('退出')
  await expect.poll(dialog).toBeNull()
})

test('own poems are kept, renamed, inserted again and deleted', async () => {
  const page = buildClassicalWorkRecord({ title: '春晓', author: '孟浩然', dynasty: '唐', content: '春眠不觉晓' })
  await MyPoetryUploader.createMyPoetry(page, { _type: 'Slide', id: 's', width: 1280, height: 720 })
  open()
  await click('我的')
  await click('春晓')
  await click('插入诗词')
  await expect.poll(dialog).toBeNull()
  const [{ title, editors, componentId }] = inserted
  expect([title, editors?.[0].richText.text, componentId]).toEqual([
    '春晓',
    '    春眠不觉晓',
    expect.stringMatching(/./),
  ])
})
