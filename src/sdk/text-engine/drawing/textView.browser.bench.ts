import { afterEach, test, type TestContext } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { RenderManager } from '../layout/RenderManager'
import { makeBoxes, textOf, typeInPlainElement } from '../testing/benchmarkTexts'
import { DocumentFixture } from '../testing/documentFixture'
import { Rect } from '../values/geometry'
import { SelectionLayer } from './SelectionLayer'
import { TextView } from './TextView'

function show(text: string) {
  const document = new DocumentFixture({ EditorWidth: 800, EditorHeight: 2000 })
  const renderManager = new RenderManager(document.asDocument)
  const view = new TextView(renderManager)
  view.SwitchTextLayer('Horizontal')
  view.InsertLayer(new SelectionLayer(document.asDocument, renderManager))
  const box = globalThis.document.createElement('div')
  box.style.cssText = 'position: relative; width: 800px; height: 2000px'
  box.append(view.Container)
  globalThis.document.body.append(box)
  document.edit(0, 0, text)
  return { document, renderManager, box }
}

const layOutPage = () => document.body.offsetHeight

afterEach(() => document.body.replaceChildren())

for (const [chars, paragraphs] of [
  [2000, 40],
  [20000, 400],
]) {
  test(`typing into ${chars} chars`, async (context: TestContext) => {
    const text = textOf(chars, paragraphs)
    const floor = await typeInPlainElement(text, layOutPage)
    const { document } = show(text)
    layOutPage()
    const type = () => document.edit(chars / 2, 0, 'x')
    const ms = await medianMs(50, type)
    layOutPage()
    const msWithLayout = await medianMs(50, () => {
      type()
      layOutPage()
    })
    report(context, { name: `a key in ${chars} chars`, figure: ms, floor, unit: 'ms' })
    report(context, { name: `a key in ${chars} chars, laid out by the page`, figure: msWithLayout, floor, unit: 'ms' })
  })
}

test('loading 10,000 chars in 20 formats', async (context: TestContext) => {
  const floor = await medianMs(10, () => makeBoxes(10000))

  const { document: text, renderManager } = show(textOf(10000, 20))
  const { PropertyManager: properties, CharCacheInfoPool: pool } = text
  for (let index = 0; index < 10000; index++) {
    const runProperty = properties.GetRunProperty(0).Clone()
    runProperty.FontSize = 20 + Math.floor(index / 500)
    properties.RunProperties.set(index, properties.GetRunPropertyIndex(runProperty))
  }
  const ms = await medianMs(20, () => {
    renderManager.CleanParagraphs()
    pool.SetDirty(0, pool.GetCharCacheInfos().Count)
    renderManager.Redraw()
  })
  report(context, { name: 'drawing 10,000 chars in 20 formats', figure: ms, floor, unit: 'ms' })
})

test('selecting over 10,000 chars', async (context: TestContext) => {
  const { document } = show(textOf(10000, 20))
  let end = 9000
  const ms = await medianMs(50, () => document.select(0, end++))
  const floor = await medianMs(50, () => Array.from({ length: end }, (_, index) => Rect.of(index, 0, 10, 46)))
  report(context, { name: 'a move of a selection over 10,000 chars', figure: ms, floor, unit: 'ms' })
})
