/*
 * Times what a user waits for in long texts, up to the drawn frame: typing, formatting, pasting,
 * resizing and opening. Each test first runs the same work on a plain editable element, which
 * gives the floor, then clears the page and runs it on an editor of this engine. Every action is
 * tried at two lengths, so growth with the length of the text shows up as well.
 */
import { afterEach, test, type TestContext } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { chineseTextOf, editPlainText, textOf } from '../testing/benchmarkTexts'
import { closeEditors, editText, press, showText } from '../testing/editorFixture'
import { costUntilFrame } from '../../testing/frameCost'

/** What one waits for in a text: until the frame is drawn, beside the same in an editable element of the browser itself. */
const actions: Record<
  string,
  { rounds: number; ours(editor: ReturnType<typeof editText>): unknown; plain(): unknown }
> = {
  'a key': { rounds: 20, ours: () => press('x'), plain: () => press('x') },
  Enter: { rounds: 10, ours: () => press('Enter'), plain: () => press('Enter') },
  'bold for all': {
    rounds: 6,
    // The name document stands for the editor's DocumentManager in this function, while plain
    // below uses the document of the page.
    ours({ DocumentManager: document }) {
      document.SelectAll()
      // The weight is flipped according to the first char, so each round has a real change to
      // draw.
      document.SetFontWeight(document.PropertyManager.GetRunProperty(0).FontWeight === 'Bold' ? 'Normal' : 'Bold')
    },
    plain: () => document.execCommand('selectAll') && document.execCommand('bold'),
  },
  'a paste of 10,000 chars': {
    rounds: 3,
    ours: (editor) => editor.DocumentManager.EditChar(textOf(10000, 50)),
    plain: () => document.execCommand('insertText', false, textOf(10000, 50)),
  },
}

function open(chars: number) {
  // There is one paragraph for every 50 chars, so 2,000 chars make 40 paragraphs.
  const editor = editText(textOf(chars, chars / 50), { sizeToContent: 'Height' }, 800)
  const { CaretInfo } = editor
  // Looking up the caret's own position makes the layout give an answer before open returns, so
  // that work counts towards opening.
  CaretInfo.CurrentCaretOffset = editor.RenderManager.GetCaretOffsetByPosition(CaretInfo.Bounds.Point)
  return editor
}

const openPlain = (chars: number) => editPlainText(textOf(chars, chars / 50))

afterEach(closeEditors)

for (const chars of [2000, 10000]) {
  for (const [name, { rounds, ours, plain }] of Object.entries(actions))
    test(`${name} in ${chars} chars`, async (context: TestContext) => {
      openPlain(chars)
      // All rounds work on one text, so what is typed or pasted adds up from round to round, here
      // and in the editor below.
      const floor = await costUntilFrame(rounds, plain)
      closeEditors()
      const editor = open(chars)
      const figure = await costUntilFrame(rounds, () => ours(editor))
      report(context, { name: `${name} in ${chars} chars, until it is drawn`, figure, floor, unit: 'ms' })
    })

  test(`opening ${chars} chars`, async (context: TestContext) => {
    // Closing the text of the round before is timed too, for both sides alike.
    const floor = await costUntilFrame(5, () => (closeEditors(), openPlain(chars)))
    const figure = await costUntilFrame(5, () => (closeEditors(), open(chars)))
    report(context, { name: `opening ${chars} chars, until they are drawn`, figure, floor, unit: 'ms' })
  })
}

test('another size for a Chinese text', async (context: TestContext) => {
  // A size that the page has drawn before costs less.
  let size = 10
  const element = editPlainText(chineseTextOf(2000))
  // The size rises before each use, from 11 on, and the editor goes on where the element stopped,
  // so no size comes twice.
  const floor = await costUntilFrame(7, () => (element.style.fontSize = `${++size}px`))
  closeEditors()
  const editor = editText(chineseTextOf(2000), { sizeToContent: 'Height' }, 800)
  const figure = await costUntilFrame(7, () => (editor.FontSize = ++size))
  report(context, { name: 'another size for 2,000 Chinese chars, until it is drawn', figure, floor, unit: 'ms' })
})

test('opening a slide full of texts', async (context: TestContext) => {
  // Gives a function that does one whole round: it clears the page and then opens 30 texts.
  const openAll = (openOne: () => unknown) => () => {
    closeEditors()
    for (let box = 0; box < 30; box++) openOne()
  }
  const text = textOf(100, 2)
  const floor = await costUntilFrame(
    5,
    openAll(() => editPlainText(text)),
  )
  const figure = await costUntilFrame(
    5,
    openAll(() => showText(text, { sizeToContent: 'Height' }, 800)),
  )
  report(context, { name: 'opening 30 texts of 100 chars, until they are drawn', figure, floor, unit: 'ms' })
})
