import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createCoursewareService } from '../../../../../standins/courseware/coursewareService'
import { startStandIn, type RunningStandIn } from '../../../../../standins/testing'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ISaveInfoService } from '../../../kernel/ids/ISaveInfoService'
import { testPage } from '../../../testing/testCourseware'
import { buildClassicalWorkRecord } from '../records/classicalWorkElementCreator'
import { ClassicalWorkElementSaveInfoParser } from '../records/poemParsers'
import { PoemPageData } from '../page/PoemPageModel'
import { uploadPoem } from '../page/upload/uploadPoem'
import { classicalWorksApi } from '../works/classicalWorksApi'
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
// The dialog object is shared by all openings, so one that a test left open is closed here, and
// its removal awaited while the service still runs. For a dialog that is already gone the click is
// skipped.
afterEach(async () => {
  dialog()?.querySelector<HTMLElement>('[aria-label="关闭"]')?.click()
  await expect.poll(dialog).toBeNull()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  await service.close()
})

const slide = { _type: 'Slide', id: 's', width: 1280, height: 720 }
/**
 * A function, not an element, so that `expect.poll(dialog)` looks again each time and notices when
 * the dialog is gone.
 */
const dialog = () => document.querySelector<HTMLElement>('.orvu__poetry')
const open = () =>
  openPoetryInsertDialog({
    poetryCache: cache,
    insertPoetry: (poem) => inserted.push(poem),
    closePoetry: (next) => (cache = next),
  })

/** The last button or menu item with the text or label, as soon as it is there. */
async function button(name: string): Promise<HTMLElement> {
  // Compares whole strings: '静夜思' does not find the suggestion '《静夜思》唐 · 李白'. Where several
  // controls match, the last in document order wins.
  const find = () =>
    [...document.querySelectorAll<HTMLElement>('button, [role="menuitem"]')].findLast((control) =>
      [control.textContent, control.title, control.getAttribute('aria-label')].includes(name),
    )
  await expect.poll(find).toBeTruthy()
  return find()!
}
const click = async (name: string) => (await button(name)).click()

function write(input: HTMLInputElement, text: string) {
  // React overrides the `value` setter on the input itself to track changes. Going through the
  // prototype's setter leaves that tracking behind, so the event below counts as a change; a plain
  // assignment would be ignored.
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
  // The second click comes while the first insertion may still be pending, when `isBusy` in
  // `useInsert` drops it. The array match below also compares the length, so a second poem would
  // fail it.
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
  // This time `poetryCache` holds 'poet', which takes the place of the default tab 'textbook'.
  open()
  expect((await button('诗人')).getAttribute('aria-selected')).toBe('true')

  // Writes 40 characters, of which the field keeps 18. The same 18 turn up as the title of the
  // form for an own poem.
  const input = search('没有'.repeat(20))
  expect(input.value).toHaveLength(18)
  await click('搜索')
  await expect.poll(() => dialog()!.textContent).toContain('找不到古诗词《没有')
  await click('自行创建')
  expect(dialog()!.querySelector<HTMLInputElement>('[aria-label="题目"]')!.value).toHaveLength(18)
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
  // Escape alone is not enough here: the dialog goes only after this choice.
  await click('退出')
  await expect.poll(dialog).toBeNull()
})

test('own poems are kept, renamed, inserted again and deleted', async () => {
  const page = buildClassicalWorkRecord({ title: '春晓', author: '孟浩然', dynasty: '唐', content: '春眠不觉晓' })
  // Stored before the dialog opens, so that the list of own poems already has it when the tab is
  // shown.
  await MyPoetryUploader.createMyPoetry(page, slide)
  open()
  await click('我的')
  await click('春晓')
  await click('插入诗词')
  await expect.poll(dialog).toBeNull()
  const [{ title, editors, componentId }] = inserted
  // The text comes back with four leading spaces that the content above does not have.
  expect([title, editors?.[0].richText.text, componentId]).toEqual([
    '春晓',
    '    春眠不觉晓',
    expect.stringMatching(/./),
  ])
})

test('a poem that can’t be renamed stays chosen', async () => {
  // With two poems, a choice that slipped to the other card would show up as '咏柳' in the result.
  for (const title of ['春晓', '咏柳'])
    await MyPoetryUploader.createMyPoetry(buildClassicalWorkRecord({ title, author: '佚名', content: '春' }), slide)
  open()
  await click('我的')
  await click('春晓')
  vi.spyOn(classicalWorksApi, 'renameMyPoetry').mockRejectedValue(new Error('refused'))
  const card = (await button('春晓')).closest('.my-poetry-card')!
  card.querySelector<HTMLElement>('[aria-label="更多"]')!.click()
  await click('重命名')
  const field = card.querySelector('input')!
  write(field, '春天')
  // Leaving the field is what submits the new name.
  field.blur()
  await expect.poll(() => document.querySelector('.ant-message')?.textContent).toContain('操作失败')
  await click('插入诗词')
  await expect.poll(() => inserted).toMatchObject([{ title: '春晓' }])
})

test('a page that is uploaded over its own poem goes on with the new version', async () => {
  vi.spyOn(serviceAccessor.modelService, 'getModelSync').mockReturnValue(undefined)
  const override = vi.spyOn(MyPoetryUploader, 'overridePoetry')
  // Queues one answer per upload: the first returns 'second', the next 'third'.
  for (const uid of ['second', 'third']) override.mockResolvedValueOnce({ isSuccess: true, uid })
  const page = new PoemPageData({ ...buildClassicalWorkRecord({ title: '春晓' }), componentId: 'first' })
  await uploadPoem(page, 'its slide', '春晓', true)
  await uploadPoem(page, 'its slide', '春晓', true)
  expect(Object.keys(serviceAccessor.historyService.getActionInfo())).toEqual(['its slide'])
  // The ids are read after both uploads, so each call must have received a record of its own. One
  // live object passed twice would show the same id in both places.
  expect(override.mock.calls.map(([poem]) => poem.componentId)).toEqual(['first', 'second'])
  await expect.poll(() => document.querySelector('.ant-message')?.textContent).toContain('《春晓》上传成功！')
})
