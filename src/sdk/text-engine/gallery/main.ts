/** Text in every form that the engine draws, to be edited by hand. Run `npx vite src/sdk/text-engine/gallery`. */
import '../../play/fonts/icons.css'
import { EffectArgsCollection, engineOs, RichTextSaveInfo, ShadowEffectArgs, TextEditor, type ArrangingType } from '..'

/**
 * Keys are the button labels, and the buttons stand in the order of the entries. Each command gets
 * the editor of the box pressed last and works through its DocumentManager.
 */
const commands: Record<string, (editor: TextEditor) => void> = {
  加粗: ({ DocumentManager }) => DocumentManager.SetFontWeight('Bold'),
  斜体: ({ DocumentManager }) => DocumentManager.SetFontStyle('Italic'),
  下划线: ({ DocumentManager }) => DocumentManager.SetUnderline('Underline'),
  红色: ({ DocumentManager }) => DocumentManager.SetForeground('#d4380d'),
  大: ({ DocumentManager }) => DocumentManager.SetFontSizeByStep(),
  上标: ({ DocumentManager }) => DocumentManager.SetFontVariants('Superscript'),
  阴影: ({ DocumentManager }) => DocumentManager.ToggleTextEffects(shadow()),
  圆点: ({ DocumentManager }) => DocumentManager.SetMarker('Circle'),
  编号: ({ DocumentManager }) => DocumentManager.SetMarker('Decimal'),
  居中: ({ DocumentManager }) => DocumentManager.AlignCenter(),
  横排: ({ DocumentManager }) => DocumentManager.SetArrangingType('Horizontal'),
  竖排: ({ DocumentManager }) => DocumentManager.SetArrangingType('Vertical'),
  蒙古文: ({ DocumentManager }) => DocumentManager.SetArrangingType('Mongolian'),
}

function shadow() {
  const look = { ShadowDirection: 315, ShadowDistance: 5, ShadowBlur: 8, ShadowOpacity: 0.4, ShadowBrush: '#000000' }
  // A new collection for each press, so boxes don't share one effect object.
  const effects = new EffectArgsCollection()
  effects.Add(Object.assign(new ShadowEffectArgs(), look))
  return effects
}

let edited: TextEditor | undefined

function addBox(parent: HTMLElement, text: string, arrangingType: ArrangingType, width: number, height: number) {
  const host = document.createElement('div')
  host.className = 'box'
  parent.append(host)
  const editor = new TextEditor(host, false)
  editor.SetRichText(Object.assign(new RichTextSaveInfo(), { arrangingType, sizeToContent: 'Manual' }))
  editor.Width = width
  editor.Height = height
  editor.FontSize = 28
  editor.Text = text
  // At most one box is editable: the one edited before is switched off first. Pressing the same
  // box again skips that and leaves it editable.
  host.addEventListener('pointerdown', () => {
    if (edited && edited !== editor) edited.IsEditable = false
    edited = editor
    editor.IsEditable = true
  })
  return editor
}

const toolbar = document.createElement('section')
for (const [name, run] of Object.entries(commands)) {
  const button = document.createElement('button')
  button.textContent = name
  // The text keeps the focus.
  button.addEventListener('pointerdown', (event) => event.preventDefault())
  // Until a box has been pressed there is no editor to run on, and a button does nothing.
  button.addEventListener('click', () => edited && run(edited))
  toolbar.append(button)
}

// The engine fills the clipboard, but leaves it to its page to keep the browser from doing so too.
for (const type of ['copy', 'cut']) {
  document.addEventListener(type, (event) => {
    // Events without a selectText property pass through, so copying from elsewhere in the page
    // stays with the browser.
    if ('selectText' in event) event.preventDefault()
  })
}

const boxes = document.createElement('section')
// The sections join the page before the boxes are made, so each TextEditor gets a host that is
// already in the document.
document.body.append(toolbar, boxes)
/**
 * One box for each of the three directions that the toolbar can set, with scripts mixed in the
 * first two.
 */
const editors = [
  addBox(boxes, '春眠不觉晓,\n处处闻啼鸟。\nThe quick brown fox jumps over the lazy dog.', 'Horizontal', 480, 400),
  addBox(boxes, '夜来风雨声,花落知多少。\nSpring (2024)', 'Vertical', 300, 400),
  addBox(boxes, 'ᠮᠣᠩᠭᠣᠯ ᠪᠢᠴᠢᠭ\nᠰᠠᠢᠨ ᠪᠠᠢᠨᠠ ᠤᠤ', 'Mongolian', 200, 400),
]
// As globals, the editors and engineOs can be reached from the browser's console.
Object.assign(window, { editors, engineOs })
