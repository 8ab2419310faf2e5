/*
 * Measures two costs of editing a text of 10,000 chars in 20 paragraphs: the time of one selection
 * update during a drag, and the heap that 1,000 single-char edits leave behind. Each figure is
 * reported beside a floor to compare it with.
 */
import { afterEach, test, type TestContext } from 'vitest'
import { cdp } from 'vitest/browser'
import { medianMs, report } from '../../../../tools/benchmark'
import { textOf } from '../testing/benchmarkTexts'
import { closeEditors, editText } from '../testing/editorFixture'

const open = (chars: number, paragraphs: number) =>
  editText(textOf(chars, paragraphs), { sizeToContent: 'Height' }, 800)

afterEach(closeEditors)

test('dragging over 10,000 chars', async (context: TestContext) => {
  const editor = open(10000, 20)
  editor.SetCaretOffsetToDocumentStart()
  let y = editor.Height - 3000
  // The pointer goes 50 further down with each call, so no update repeats the one before.
  const ms = await medianMs(50, () => editor.TextArea.UpdateSelection(400, (y += 50)))
  const floor = await medianMs(50, () => editor.GetRunBoundsBySegment(0, 9000))
  report(context, { name: 'a move of a drag over 10,000 chars', figure: ms, floor, unit: 'ms' })
})

test('remembering 1,000 steps', async (context: TestContext) => {
  const editor = open(10000, 20)
  const usedMb = async () => {
    // Collecting first leaves out garbage, so the difference counts what is still held.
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
  // The floor comes to about 40 MB: 42,000,000 bytes over 2 ** 20.
  report(context, {
    name: 'history of 1,000 keys in 10,000 chars',
    figure,
    floor: (1000 * 10500 * 4) / 2 ** 20,
    unit: 'MB',
  })
})
