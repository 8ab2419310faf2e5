import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { testKernel } from '../../testing/testKernel'
import { editPlainText, textOf } from '../../text-engine/testing/benchmarkTexts'
import { press } from '../../text-engine/testing/editorFixture'
import { costUntilFrame } from '../../testing/frameCost'
import { SizeToContentForText } from '../../text-layer/richTextSaveInfoCreator'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { TextComponent } from './TextComponent'
import { textCreator } from './textCreator'

const BOXES = 100
const ROUNDS = 15

const addText = ({ addElement }: ReturnType<typeof testKernel>, text: string, width: number, place = 0) =>
  addElement({
    ...textCreator({ text, width, fontSize: 20, sizeToContent: SizeToContentForText.Height }),
    x: (place % 5) * 250,
    y: Math.floor(place / 5) * 30,
  }).id

function drawer() {
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  return {
    draw: (ids: string[]) =>
      flushSync(() => root.render(ids.map((id) => <ElementContainer key={id} id={id} innerHOC={ElementWrapper} />))),
    // Takes layout in.
    heightOfLast: () => [...page.querySelectorAll('.orvu__super-text')].at(-1)!.getBoundingClientRect().height,
    close() {
      root.unmount()
      page.remove()
    },
  }
}

for (const editMode of ['edit', 'play'] as const)
  test(`${BOXES} text boxes are drawn in one go to ${editMode}`, (context) => {
    const kernel = testKernel({ components: [TextComponent], config: { editMode } })
    const ids = Array.from({ length: BOXES }, (_, index) => addText(kernel, `第${index + 1}题：四分之一`, 240, index))
    const times = Array.from({ length: ROUNDS }, () => {
      const { draw, heightOfLast, close } = drawer()
      const start = performance.now()
      draw(ids)
      expect(heightOfLast()).toBeGreaterThan(0)
      const ms = performance.now() - start
      close()
      return ms
    })
    const figure = times.toSorted((a, b) => a - b)[ROUNDS >> 1]
    report(context, { name: `${BOXES} text boxes to ${editMode}`, figure, floor: 1000 / 60, unit: 'ms' })
    expect(figure).toBeLessThan(100)
  })

test('a key in a text box of 2,000 characters', async (context) => {
  const text = textOf(2000, 20)
  const plain = editPlainText(text)
  const floor = await costUntilFrame(20, () => press('x'))
  plain.remove()
  const kernel = testKernel({ components: [TextComponent] })
  const id = addText(kernel, text, 800)
  const { draw, close } = drawer()
  draw([id])
  const editor = textEditorManager.getTextEditor(id)!
  editor.IsEditable = true
  const caret = editor.CaretInfo.CurrentCaretOffset.Clone()
  caret.Offset = 1000
  editor.CaretInfo.CurrentCaretOffset = caret
  const figure = await costUntilFrame(20, () => press('x'))
  close()
  report(context, { name: 'a key in a text box of 2,000 characters, until it is drawn', figure, floor, unit: 'ms' })
  expect(figure).toBeLessThan(16)
})
