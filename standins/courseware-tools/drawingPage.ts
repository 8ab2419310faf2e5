/*
 * Turns line texts into an SVG picture, and builds the page on which such lines are drawn. The
 * page keeps its strokes in `lines`, and after a change `show` asks the server for a new picture
 * through `/embedpc3/drawing`, so the browser itself draws nothing. Pressing the pointer starts a
 * stroke, moving adds points to the last one, and releasing ends it. Inserting posts three
 * addresses that all carry `lines`; the one to look at adds `view`, which hides the footer and
 * stops drawing.
 */
import { htmlPage } from '../frame/htmlPage'

/**
 * A grid as one path: index 1 gives `M20 0V320M0 20H480`, one line down and one across. The 24
 * steps reach x = 460; lines across from y = 340 on fall outside the picture, which is 320 high.
 */
const squares = Array.from({ length: 24 }, (_, index) => `M${index * 20} 0V320M0 ${index * 20}H480`).join('')

/** Lines are texts of numbers, as in the `points` of a polyline. */
export function drawingPicture(lines = '') {
  // Strokes are parted by `;`, so `10,10 20,30;5,5` gives two polylines. Only digits, spaces,
  // commas, dots and minus signs stay, so a quote in the text cannot end the attribute. An empty
  // text gives one polyline without points, which draws nothing.
  const polylines = lines.split(';').map((line) => `<polyline points="${line.replace(/[^\d ,.-]/g, '')}"/>`)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="320" viewBox="0 0 480 320">
    <rect width="480" height="320" fill="#fff"/><path d="${squares}" stroke="#e8f1ff"/>
    <g fill="none" stroke="#1764e0" stroke-width="4" stroke-linejoin="round" stroke-linecap="round">${polylines.join('')}</g></svg>`
}

/** The drawing board posts a record, the editor of physics diagrams a text. */
const kinds = {
  board: {
    title: '数学画板',
    result: `({ InsertTeachingDrawingBoard: { title: '我的画板', thumbUrl, editUrl, displayUrl } })`,
  },
  diagram: {
    title: '物理线图',
    result: `JSON.stringify({ name: 'InsertPhysicalGraphElement',
      params: [JSON.stringify({ EditUrl: editUrl, DisplayUrl: displayUrl, thumbUrl })] })`,
  },
}

/**
 * Draws lines with the pointer. Its addresses hold the whole drawing: `lines` to go on with it, `view` to look at it.
 */
export const drawingPage = (kind: keyof typeof kinds) =>
  htmlPage(
    kinds[kind].title,
    `<main style="display:grid;place-content:center;background:#f4f6f9"><img width="480" height="320" alt="" draggable="false"
      style="max-width:100%;border-radius:8px;touch-action:none;cursor:crosshair"></main>
    <footer><span class="hint">按住鼠标画线</span><button name="undo">撤销</button><button name="clear">清空</button>
      <button name="insert" class="main">插入</button></footer>`,
    `const query = new URLSearchParams(location.search)
    const isView = query.has('view')
    const lines = query.get('lines')?.split(';').filter(Boolean) ?? []
    const image = document.querySelector('img')
    const address = (path, extra) => location.origin + path + '?' + new URLSearchParams({ lines: lines.join(';'), ...extra })
    const show = () => {
      image.src = address('/embedpc3/drawing')
      for (const button of document.querySelectorAll('button')) button.disabled = lines.length === 0
    }
    show()
    document.querySelector('footer').hidden = isView
    if (isView) image.style.cursor = ''
    let isDrawing = false
    const tellOfEdits = () => parent.postMessage(JSON.stringify({ name: 'SetEditState', params: ['true'] }), '*')
    image.onpointerdown = (event) => {
      if (isView) return
      isDrawing = true
      image.setPointerCapture(event.pointerId)
      lines.push(event.offsetX + ',' + event.offsetY)
      tellOfEdits()
    }
    image.onpointermove = (event) => {
      if (!isDrawing) return
      lines.push(lines.pop() + ' ' + event.offsetX + ',' + event.offsetY)
      show()
    }
    onpointerup = () => { isDrawing = false }
    const actions = {
      undo() { lines.pop(); show() },
      clear() { lines.length = 0; show() },
      insert() {
        const thumbUrl = address('/embedpc3/drawing')
        const editUrl = address(location.pathname, {})
        const displayUrl = address(location.pathname, { view: 1 })
        parent.postMessage(${kinds[kind].result}, '*')
      },
    }
    onclick = ({ target }) => actions[target.name]?.()`,
  )
