import { htmlPage } from './htmlPage'

/** Lines are texts of numbers, as in the `points` of a polyline. */
export function drawingPicture(lines: string) {
  const polylines = lines.split(';').map((line) => `<polyline points="${line.replace(/[^\d ,.-]/g, '')}"/>`)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="320" viewBox="0 0 480 320">
    <rect width="480" height="320" fill="#fff"/>
    <g fill="none" stroke="#1764e0" stroke-width="4" stroke-linejoin="round" stroke-linecap="round">${polylines.join('')}</g></svg>`
}

/** What the page posts: the drawing board a record, the editor of physics diagrams a text. */
const results = {
  board: `({ InsertTeachingDrawingBoard: { title: '我的画板', thumbUrl, editUrl, displayUrl } })`,
  diagram: `JSON.stringify({ name: 'InsertPhysicalGraphElement',
    params: [JSON.stringify({ EditUrl: editUrl, DisplayUrl: displayUrl, thumbUrl })] })`,
}

/**
 * Draws lines with the pointer. Its addresses hold the whole drawing: `lines` to go on with it, `view` to look at it.
 */
export const drawingPage = (kind: keyof typeof results) =>
  htmlPage(
    '画板',
    `<div class="row"><button>插入</button></div><img width="480" height="320" alt="" draggable="false"
      style="margin-top:16px;border:1px solid #c9cdd4;touch-action:none">`,
    `const query = new URLSearchParams(location.search)
    const lines = query.get('lines')?.split(';') ?? []
    const image = document.querySelector('img')
    const button = document.querySelector('button')
    const address = (path, extra) => location.origin + path + '?' + new URLSearchParams({ lines: lines.join(';'), ...extra })
    const show = () => { image.src = address('/embedpc3/drawing') }
    show()
    button.hidden = query.has('view')
    let isDrawing = false
    const tellOfEdits = () => parent.postMessage(JSON.stringify({ name: 'SetEditState', params: ['true'] }), '*')
    image.onpointerdown = (event) => {
      if (query.has('view')) return
      isDrawing = true
      lines.push(event.offsetX + ',' + event.offsetY)
      tellOfEdits()
    }
    image.onpointermove = (event) => {
      if (!isDrawing) return
      lines.push(lines.pop() + ' ' + event.offsetX + ',' + event.offsetY)
      show()
    }
    onpointerup = () => { isDrawing = false }
    button.onclick = () => {
      const thumbUrl = image.src
      const editUrl = address(location.pathname, {})
      const displayUrl = address(location.pathname, { view: 1 })
      parent.postMessage(${results[kind]}, '*')
    }`,
  )
