import { afterEach, test, type TestContext } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { ParagraphSaveInfo, RichTextSaveInfo, RunSaveInfo } from '../saving/saveRecords'
import { makeBoxes, textOf } from '../testing/benchmarkTexts'
import { TextEditor } from './TextEditor'

function recordOf(chars: number, formats: number) {
  const record = new RichTextSaveInfo()
  record.textLines = Array.from({ length: formats }, (_, index) => {
    const run = Object.assign(new RunSaveInfo(), { fontFamily: 'Arial', fontSize: 20 + index })
    run.text = `${textOf(chars / formats, 1)}\r\n`
    return Object.assign(new ParagraphSaveInfo(), { textRuns: [run] })
  })
  record.text = record.textLines.map(({ textRuns }) => textRuns[0].text).join('')
  return record
}

function createEditor() {
  const host = document.createElement('div')
  document.body.append(host)
  const editor = new TextEditor(host, false)
  editor.Width = 800
  return editor
}

const measureBoxes = (count: number) => medianMs(10, () => makeBoxes(count))

function measureOnce(action: () => void) {
  const start = performance.now()
  action()
  return performance.now() - start
}

afterEach(() => document.body.replaceChildren())

test('opening a long text', async (context: TestContext) => {
  const record = recordOf(10000, 20)
  const editor = createEditor()
  const floorAtFirst = measureOnce(() => makeBoxes(10000))
  const firstMs = measureOnce(() => editor.SetRichText(record))
  report(context, { name: 'opening the first 10,000 chars', figure: firstMs, floor: floorAtFirst, unit: 'ms' })
  const ms = await medianMs(20, () => editor.SetRichText(record))
  report(context, {
    name: 'opening 10,000 chars in 20 formats',
    figure: ms,
    floor: await measureBoxes(10000),
    unit: 'ms',
  })
})

test('opening a slide full of text', async (context: TestContext) => {
  const record = recordOf(100, 2)
  const ms = await medianMs(20, () => {
    document.body.replaceChildren()
    for (let box = 0; box < 30; box++) createEditor().SetRichText(record)
  })
  report(context, { name: 'opening 30 boxes of 100 chars', figure: ms, floor: await measureBoxes(3000), unit: 'ms' })
})
