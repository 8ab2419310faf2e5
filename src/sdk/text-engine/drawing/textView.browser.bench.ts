import { afterEach, test, type TestContext } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { RenderManager } from '../layout/RenderManager'
import { textOf } from '../testing/benchmarkTexts'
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

afterEach(() => document.body.replaceChildren())

test('selecting over 10,000 chars', async (context: TestContext) => {
  const { document } = show(textOf(10000, 20))
  let end = 9000
  const ms = await medianMs(50, () => document.select(0, end++))
  const floor = await medianMs(50, () => Array.from({ length: end }, (_, index) => Rect.of(index, 0, 10, 46)))
  report(context, { name: 'a move of a selection over 10,000 chars', figure: ms, floor, unit: 'ms' })
})
