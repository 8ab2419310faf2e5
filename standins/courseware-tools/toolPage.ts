/**
 * Builds a small page with a button for each sample message. A click looks up the button's name in
 * `messages` and posts what it finds to the window around the page; a click elsewhere finds no
 * name and posts nothing. Whatever comes in is written out as JSON.
 */
const picture = 'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" width="320" height="180"/%3E'

/** Some messages are a text of JSON, whose parameters are texts again; others a record keyed by their name. */
const asText = (name: string, ...params: unknown[]) =>
  JSON.stringify({ name, params: params.map((param) => (typeof param === 'string' ? param : JSON.stringify(param))) })

/**
 * `asText('SetEditState', true)` gives `{"name":"SetEditState","params":["true"]}`. `ORIGIN` is
 * replaced in the script's source, so `"ORIGIN/media/film.webm"` becomes `location.origin +
 * "/media/film.webm"` and the address fits wherever the page is served. This works only at the
 * start of a text within a record; inside an `asText` message the quotes are escaped and the
 * replacement would break the script.
 */
const messages: Record<string, unknown> = {
  OpenHyperlink: asText('OpenHyperlink', 'https://example.org/'),
  SetEditState: asText('SetEditState', true),
  SetEditStatus: asText('SetEditStatus', false),
  InsertExperiment: { InsertExperiment: { name: '单摆', thumbnail: picture } },
  InsertElementByJson: asText('InsertElementByJson', 'Shape', { x: 100, y: 100, width: 200, height: 100 }),
  InsertVideo: { InsertVideo: { name: '四分之一', url: 'ORIGIN/media/film.webm' } },
  InsertTeachingDrawingBoard: { InsertTeachingDrawingBoard: { name: '画板', thumbnail: picture } },
  InsertDictations: asText('InsertDictations', { name: '第一课', words: ['春天', '小草'] }),
  BrowserLoaded: asText('BrowserLoaded'),
  InsertQuestionsAsync: asText('InsertQuestionsAsync', [{ title: '1 + 1 = ?' }]),
  InsertPhysicalGraphElement: asText('InsertPhysicalGraphElement', {
    EditUrl: 'https://example.org/graph/edit',
    DisplayUrl: 'https://example.org/graph',
    thumbUrl: picture,
  }),
}

const buttons = Object.keys(messages).map((name) => `<button name="${name}">${name}</button>`)

/** Stands for every page of the maker's tools: a button posts each message, and what comes in is shown. */
export const toolPage = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>工具</title>
<style>body{font:16px sans-serif;display:flex;flex-wrap:wrap;gap:8px;padding:16px}button{font:inherit}</style>
${buttons.join('')}<output></output>
<script>
  const messages = ${JSON.stringify(messages).replaceAll('"ORIGIN', 'location.origin + "')}
  onclick = ({ target }) => target.name in messages && parent.postMessage(messages[target.name], '*')
  onmessage = ({ data }) => { document.querySelector('output').textContent = JSON.stringify(data) }
</script></html>`
