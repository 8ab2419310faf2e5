import { afterEach, test, type TestContext } from 'vitest'
import { cdp } from 'vitest/browser'
import { medianMs, report } from '../../../../tools/benchmark'
import { textOf, typeInPlainElement } from '../testing/benchmarkTexts'
import { closeEditors, editText, press } from '../testing/editorFixture'
import type { TextEditor } from './TextEditor'

function open(chars: number, paragraphs: number) {
  const editor = editText(textOf(chars, paragraphs), { sizeToContent: 'Height' })
  editor.Width = 800
  return editor
}

afterEach(closeEditors)

/** From the key's arrival in the page until all who follow the text have heard of the change. */
async function typingMs(editor: TextEditor) {
  const times: number[] = []
  let start = 0
  const startClock = () => (start = performance.now())
  addEventListener('keydown', startClock, true)
  editor.on('TextChanged', () => times.push(performance.now() - start))
  for (let count = 0; count < 30; count++) await press('x')
  removeEventListener('keydown', startClock, true)
  return times.sort((a, b) => a - b)[times.length >> 1]
}

for (const [chars, paragraphs] of [
  [2000, 40],
  [20000, 400],
]) {
  test(`typing into an editor of ${chars} chars`, async (context: TestContext) => {
    const floor = await typeInPlainElement(textOf(chars, paragraphs))
    const editor = open(chars, paragraphs)
    editor.CaretInfo.CurrentCaretOffset = editor.RenderManager.GetCaretOffsetByPosition(editor.CaretInfo.Bounds.Point)
    report(context, { name: `a key pressed in ${chars} chars`, figure: await typingMs(editor), floor, unit: 'ms' })
  })
}

test('dragging over 10,000 chars', async (context: TestContext) => {
  const editor = open(10000, 20)
  editor.SetCaretOffsetToDocumentStart()
  let y = editor.Height - 3000
  const ms = await medianMs(50, () => editor.TextArea.UpdateSelection(400, (y += 50)))
  const floor = await medianMs(50, () => editor.GetRunBoundsBySegment(0, 9000))
  report(context, { name: 'a move of a drag over 10,000 chars', figure: ms, floor, unit: 'ms' })
})

test('remembering 1,000 steps', async (context: TestContext) => {
  const editor = open(10000, 20)
  const usedMb = async () => {
    await cdp().send('HeapProfiler.collectGarbage')
    const { usedSize, backingStorageSize } = (await cdp().send('Runtime.getHeapUsage')) as {
      usedSize: number
      backingStorageSize: number
    }
    return (usedSize + backingStorageSize) / 2 ** 20
  }
  const before = await usedMb()
  for (let step = 0; step < 1000; step++) editor.DocumentManager.EditChar('x')
  const figure = (await usedMb()) - before
  report(context, {
    name: 'history of 1,000 keys in 10,000 chars',
    figure,
    floor: (1000 * 10500 * 4) / 2 ** 20,
    unit: 'MB',
  })
})
