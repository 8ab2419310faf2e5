import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { testKernel } from '../../testing/testKernel'
import { editPlainText, textOf } from '../../text-engine/testing/benchmarkTexts'
import { press } from '../../text-engine/testing/editorFixture'
import { drawingCost } from '../../testing/drawingCost'
import { costUntilFrame } from '../../testing/frameCost'
import { SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { TextComponent } from './TextComponent'
import { textCreator } from './textCreator'

const BOXES = 100

const addText = ({ addElement }: ReturnType<typeof testKernel>, text: string, width: number, place = 0) =>
  addElement({
    ...textCreator({ text, width, fontSize: 20, sizeToContent: SizeToContentForText.Height }),
    x: (place % 5) * 250,
    y: Math.floor(place / 5) * 30,
  }).id

for (const editMode of ['edit', 'play'] as const)
  test(`${BOXES} text boxes are drawn in one go to ${editMode}`, async (context) => {
    const kernel = testKernel({ components: [TextComponent], config: { editMode } })
    const ids = Array.from({ length: BOXES }, (_, index) => addText(kernel, `第${index + 1}题：四分之一`, 240, index))
    report(context, {
      name: `${BOXES} text boxes to ${editMode}, until they are drawn`,
      ...(await drawingCost(ids)),
      unit: 'ms',
    })
  })

test('a key in a text box of 2,000 characters', async (context) => {
  const text = textOf(2000, 20)
  const plain = editPlainText(text)
  const floor = await costUntilFrame(20, () => press('x'))
  plain.remove()
  const kernel = testKernel({ components: [TextComponent] })
  const id = addText(kernel, text, 800)
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  flushSync(() => root.render(<ElementContainer id={id} innerHOC={ElementWrapper} />))
  const editor = textEditorManager.getTextEditor(id)!
  editor.IsEditable = true
  const caret = editor.CaretInfo.CurrentCaretOffset.Clone()
  caret.Offset = 1000
  editor.CaretInfo.CurrentCaretOffset = caret
  const figure = await costUntilFrame(20, () => press('x'))
  root.unmount()
  page.remove()
  report(context, { name: 'a key in a text box of 2,000 characters, until it is drawn', figure, floor, unit: 'ms' })
})
