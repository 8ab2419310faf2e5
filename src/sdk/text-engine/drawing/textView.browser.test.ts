import { afterEach, describe, expect, test, vi } from 'vitest'
import { GetMarkerProperty } from '../layout/markerStyles'
import { RenderManager } from '../layout/RenderManager'
import { DocumentFixture, tenPixels } from '../testing/documentFixture'
import { CaretOffset } from '../text/offsets'
import { engineOs } from '../values/engineOs'
import { CaretLayer } from './CaretLayer'
import { CaretManager } from './CaretManager'
import { SelectionLayer } from './SelectionLayer'
import { TextView } from './TextView'
import { VirtualElement } from './VirtualElement'

function show(text: string, settings?: Partial<DocumentFixture>) {
  const document = new DocumentFixture(settings)
  const renderManager = new RenderManager(document.asDocument, tenPixels)
  const caretLayer = new CaretLayer()
  const caretManager = new CaretManager(document.asDocument, renderManager, caretLayer)
  const view = new TextView(renderManager)
  view.SwitchTextLayer(document.ArrangingType)
  // The layers find their places in the stack in any order.
  view.InsertLayer(caretLayer)
  view.InsertLayer(new SelectionLayer(document.asDocument, renderManager))
  const box = globalThis.document.createElement('div')
  box.style.cssText = `position: relative; width: ${document.EditorWidth}px; height: ${document.EditorHeight}px`
  box.append(view.Container)
  globalThis.document.body.replaceChildren(box)
  document.edit(0, 0, text)

  const place = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    const origin = box.getBoundingClientRect()
    return [x - origin.x, y - origin.y, width, height].map(Math.round)
  }
  return {
    document,
    view,
    caretManager,
    caret: caretLayer.Container,
    lines: () => [...box.querySelectorAll('.text-layer > .line-container')],
    places: (selector: string) => [...box.querySelectorAll(selector)].map(place),
  }
}

afterEach(() => {
  engineOs.isMobile = false
  vi.useRealTimers()
  document.body.replaceChildren()
})

describe('lines', () => {
  test('stand one below the other, with the space before all paragraphs but the first', () => {
    const { document, places } = show('one\ntwo')
    document.formatParagraph(0, { ParagraphBefore: 7 })
    document.formatParagraph(1, { ParagraphBefore: 7, MarginLeft: 20 })
    expect(places('.line-container')).toEqual([
      [0, 0, 300, 46],
      [20, 53, 280, 46],
    ])
  })

  test('stay in the page while they are the same, and in the order of the text', () => {
    const { document, lines } = show('one\ntwo\nthree')
    const [, two, three] = lines()
    const removed: Node[] = []
    const observer = new MutationObserver(() => {})
    observer.observe(two.parentElement!, { childList: true })
    document.edit(5, 0, '\nnew\n')
    for (const record of observer.takeRecords()) removed.push(...record.removedNodes)
    expect(removed).toEqual([two])
    expect(lines().map((line) => line.textContent)).toEqual(['one', '', 'new', 'two', 'three'])
    expect(lines().at(-1)).toBe(three)
  })

  for (const [arrangingType, lefts] of [
    ['Vertical', [254, 208]],
    ['Mongolian', [0, 46]],
  ] as const) {
    test(`are columns in ${arrangingType} text`, () => {
      const { places } = show('你a\nb', { ArrangingType: arrangingType })
      expect(places('.line-container').map(([left]) => left)).toEqual(lefts)
    })
  }

  test('markers stand beside the first line of their paragraph and keep their element', () => {
    const { document, places } = show('one\ntwo', { ArrangingType: 'Vertical' })
    document.formatParagraph(1, { MarkerProperty: GetMarkerProperty({ FontFamily: 'Arial' }, 'Decimal') })
    const [[left, top]] = places('.marker-layer > div')
    expect([left, top]).toEqual([208, 0])
    const marker = globalThis.document.querySelector('.marker-layer > div')
    document.edit(0, 0, 'x')
    expect(globalThis.document.querySelector('.marker-layer > div')).toBe(marker)
  })
})

describe('the selection', () => {
  test('is one box for each line of another length, and hides the caret', () => {
    const { document, caret, places } = show('a\nbcd\nef')
    expect(caret.style.visibility).toBe('visible')
    document.select(0, 10)
    const svg = globalThis.document.querySelector('.selection-layer svg')!
    expect(svg.getAttribute('fill')).toBe('#0078D7')
    expect([...svg.querySelectorAll('rect')].map((rect) => Number(rect.getAttribute('width')))).toEqual([20, 40, 20])
    expect(places('.selection-layer')[0].slice(2)).toEqual([300, 200])
    expect(caret.style.visibility).toBe('hidden')
  })

  test('stays until the new text shows when it ends with a change', () => {
    const { document } = show('abc')
    document.select(0, 3)
    const count = () => globalThis.document.querySelectorAll('.selection-layer rect').length
    document.IsDocumentBuilding = true
    document.select(0, 0)
    expect(count()).toBe(1)
    document.edit(0, 3, 'x')
    expect(count()).toBe(0)
  })

  test('has a handle at either end on touch devices', () => {
    engineOs.isMobile = true
    const { document, places } = show('abc\ndef')
    document.select(1, 6)
    expect(places('.selection-caret-container > div')).toEqual([
      [8, 0, 4, 46],
      [18, 46, 4, 46],
    ])
  })

  test('lies over the text and under the caret', () => {
    const { view, document } = show('a')
    document.select(0, 1)
    document.formatParagraph(0, { MarkerProperty: GetMarkerProperty({ FontFamily: 'Arial' }, 'Decimal') })
    const layers = [...view.Container.children].map(({ className }) => className)
    expect(layers).toEqual(['text-layer', 'marker-layer', 'selection-layer', 'caret-layer'])
  })
})

describe('the caret', () => {
  test('stands behind the typed char', () => {
    const { document, places } = show('one\ntwo')
    document.formatParagraph(1, { ParagraphBefore: 12 })
    expect(places('.caret-layer')).toEqual([[30, 58, 1, 46]])
  })

  test('blinks while the keyboard is in the text, and stops for good with its editor', () => {
    vi.useFakeTimers()
    const { document, caretManager, caret } = show('one')
    const look = () => {
      vi.advanceTimersByTime(350)
      return caret.style.visibility
    }
    caretManager.IsKeyboardFocusWithinChanged = true
    expect([look(), look()]).toEqual(['collapse', 'visible'])
    caretManager.IsKeyboardFocusWithinChanged = false
    expect([look(), look()]).toEqual(['hidden', 'hidden'])
    document.CaretInfo.CurrentCaretOffset = CaretOffset.Default
    expect(caret.style.visibility).toBe('visible')
    caretManager.removeEvent()
    expect(vi.getTimerCount()).toBe(0)
  })

  test('waits for the layout of a text that is being replaced', () => {
    const { document, caretManager } = show('one\ntwo')
    const { Bounds } = document.CaretInfo
    document.IsDocumentBuilding = true
    caretManager.UpdateCaret(true)
    expect(document.CaretInfo.Bounds).toBe(Bounds)
  })
})

test('a virtual element fills the same page element on each call', () => {
  const list = new VirtualElement('ul')
  list.Content = 'nothing yet'
  const element = list.Render()
  expect(element.outerHTML).toBe('<ul>nothing yet</ul>')
  const item = new VirtualElement('li')
  item.CSSStyleDeclaration = { color: 'red' }
  list.AddChild(item)
  expect(list.Render()).toBe(element)
  expect(list.Clone().Render().outerHTML).toBe(element.outerHTML)
  expect(element.outerHTML).toBe('<ul><li style="color: red;"></li></ul>')
})
