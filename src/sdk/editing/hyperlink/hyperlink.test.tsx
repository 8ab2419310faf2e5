/*
 * Follows links through their whole life: generated, stored on an element, resolved again, shown
 * as a tooltip and executed. Every test gets a fresh kernel with three slides, while opened
 * addresses and alerts are collected in arrays instead of reaching a browser. The slide tests
 * cover deletion and undo; the two tables run one test per row for typed addresses and for stored
 * text of different kinds.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { beforeEach, expect, test, vi } from 'vitest'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IIntegrationService } from '../../kernel/ids/IIntegrationService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testKernel } from '../../testing/testKernel'

let kernel: ReturnType<typeof testKernel>
let links: IHyperlinkService
let opened: string[]
let alerted: unknown[]

beforeEach(() => {
  kernel = testKernel({ slides: 3 })
  links = kernel.get(IHyperlinkService)
  opened = []
  alerted = []
  kernel.get(IIntegrationService).register({ webHyperlink: async (address) => opened.push(address) })
  vi.stubGlobal('alert', (message: unknown) => alerted.push(message))
  // Vitest runs a function returned from `beforeEach` as the cleanup after the test.
  return () => vi.unstubAllGlobals()
})

const tooltipOf = (url: string) =>
  renderToStaticMarkup(links.resolveUrlOfSaveInfo(url).action.retrieveTooltip()).replace(/<[^>]+>/g, '')

test('a link to a slide leads there before the slide was ever shown, and nowhere once it is gone', () => {
  const stage = kernel.get(IStageService)
  // Gives the slide stored data only; the link has to find it by `stored-late` although it was
  // never displayed.
  kernel.get(IInitDataService).set('late', { _type: 'Slide', id: 'stored-late', elements: [] })
  stage.reset({ slides: ['slide-1', 'late'] })
  const target = () => links.resolveHyperlinkJumpSlideId('qzaction://SlideJump?slideId=stored-late')
  expect(target()).toBe('late')
  stage.deleteSlides(['late'])
  expect(target()).toBe(null)
})

test('a link to a slide is stored by the id of the file, and says so when the slide is gone', async () => {
  const stage = kernel.get(IStageService)
  const element = kernel.addElement()
  expect(links.canAttachHyperlink([element])).toBe(true)
  // The model id `slide-3` goes in and the stored id `stored-3` comes out, because that is the one
  // the file keeps.
  links.attachHyperlink(element, links.generateHyperlink('SlideJump', { slideId: 'slide-3' }))
  const stored = element.data.get('hyperlink')!
  expect(stored).toBe('qzaction://SlideJump?slideId=stored-3')
  expect(links.containHyperlink([element])).toBe(true)
  expect(links.containHyperlink([element, kernel.addElement()])).toBe(false)
  expect(links.resolveHyperlinkJumpSlideId(stored)).toBe('slide-3')
  expect(tooltipOf(stored)).toContain('前往页面 3')
  await links.handleHyperlinkAction(stored)
  expect(stage.getCurrSlideIndex()).toBe(2)

  stage.jumpSlide(0)
  stage.deleteSlides(['slide-3'])
  expect(tooltipOf(stored)).toBe('跳转的页面已丢失，请重新设置')
  await links.handleHyperlinkAction(stored)
  expect([stage.getCurrSlideIndex(), alerted]).toEqual([0, ['链接失效，链接的页面已被删除']])
  // With the slide gone there is no model id to translate, so the link gives back the stored id it
  // was read with.
  expect(links.resolveUrlOfSaveInfo(stored).retrieveUrlForSaveInfo()).toBe(stored)

  const history = kernel.get(IHistoryService)
  // The first undo returns the deleted slide and the same stored link works again; the second
  // takes the link off the element.
  history.undo()
  expect(tooltipOf(stored)).toContain('前往页面 3')
  history.undo()
  expect(element.data.get('hyperlink')).toBeFalsy()
})

// Each row holds the typed text, its encoded form and the address to be opened. An undefined
// address means exactly as typed, null means nothing is opened. `100%` looks encoded but can't be
// decoded, so it is kept; the address with `%2F` contains a colon and slashes, counts as plain and
// keeps its `%2F`.
for (const [typed, stored, address] of [
  ['  example.com/a b  ', 'example.com%2Fa%20b', 'https://example.com/a b'],
  ['https://a.com/x%2Fy?q=50%25&r=%', 'https%3A%2F%2Fa.com%2Fx%252Fy%3Fq%3D50%2525%26r%3D%25', undefined],
  ['100%', '100%25', 'https://100%'],
  ['a.com:8080', 'a.com%3A8080', 'https://a.com:8080'],
  ['javascript:alert(1)', 'javascript%3Aalert(1)', null],
  ['   ', '', null],
] as const)
  test(`the web address "${typed}" is opened as it was typed`, async () => {
    const url = links.generateHyperlink('Http', { url: typed }).retrieveUrlForSaveInfo()
    // For blank input `stored` is empty and so is the expected link, without any prefix.
    expect(url).toBe(stored && `qzaction://Http?url=${stored}`)
    await links.handleHyperlinkAction(url)
    expect(opened).toEqual(address === null ? [] : [address ?? typed])
  })

for (const [what, url, isValid, tooltip] of [
  [
    'a plain address with a query',
    'https://a.com/?q=%2F',
    true,
    '授课模式下，单击本元素触发：打开网页 https://a.com/?q=%2F',
  ],
  ['a plain address without one', 'https://a.com/', false, '该链接类型暂未支持，敬请期待'],
  ['an action of a later version', 'qzaction://Fly?to=moon', true, '该链接类型暂未支持，敬请期待'],
  ['any other text', 'next slide', false, '该链接类型暂未支持，敬请期待'],
] as const)
  test(`${what} is read for what it is`, async () => {
    expect([links.isValidUrl(url), tooltipOf(url)]).toEqual([isValid, tooltip])
    await links.handleHyperlinkAction(url)
    // Only a valid web address opens a page. The others end quietly, without an alert.
    expect([opened.length, alerted]).toEqual([url.startsWith('http') && isValid ? 1 : 0, []])
  })
