/** Colours, sizes and controls are those of the client, whose windows show these pages. */
const style = `
  * { box-sizing: border-box }
  body { margin: 0; min-height: 100vh; display: flex; flex-direction: column; background: #fff; color: #191d26;
    font: 14px/22px 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif; font-variant-numeric: tabular-nums }
  main { flex: 1; padding: 16px 24px }
  h1 { margin: 0 0 12px; font-size: 16px; line-height: 24px; font-weight: 500 }
  p { margin: 0 }
  a { color: #1764e0 }
  .hint { color: #626773; font-size: 12px; line-height: 18px }
  .row { display: flex; flex-wrap: wrap; align-items: center; gap: 8px 16px }
  .cards { display: grid; grid-template-columns: repeat(auto-fill, minmax(220px, 1fr)); gap: 16px }
  .card { position: relative; display: grid; gap: 4px; padding: 12px; border: 1px solid #e5e6eb; border-radius: 12px }
  .card:hover { border-color: #1764e0 }
  .card > img, .card > video { display: block; width: 100%; aspect-ratio: 16 / 9; object-fit: cover; border-radius: 8px;
    background: #f2f3f5 }
  .card > button { justify-self: end }
  label.card { cursor: pointer }
  label.card:has(:checked) { border-color: #1764e0; background: #e8f1ff }
  button { height: 32px; padding: 0 16px; border: 0; border-radius: 6px; background: #f2f3f5; color: inherit; font: inherit;
    cursor: pointer }
  button:hover { background: #e5e6eb }
  button.main { background: #1764e0; color: #fff; font-weight: 500 }
  button.main:hover { background: #1256c6 }
  button:disabled { background: #f2f3f5; color: #a9aeb8; cursor: not-allowed }
  :focus-visible { outline: 2px solid #1764e0; outline-offset: 2px }
  select { height: 32px; padding: 0 8px; border: 1px solid #c9cdd4; border-radius: 6px; background: #fff; font: inherit }
  input { accent-color: #1764e0 }
  .choices label { padding: 4px 12px; border-radius: 6px; background: #f2f3f5; cursor: pointer }
  .choices label:has(:checked) { background: #e8f1ff; color: #1764e0; font-weight: 500 }
  .choices label:has(:focus-visible) { outline: 2px solid #1764e0 }
  .choices input { position: absolute; opacity: 0 }
  footer { position: sticky; bottom: 0; display: flex; align-items: center; justify-content: flex-end; gap: 8px;
    padding: 12px 24px; border-top: 1px solid #e5e6eb; background: #fff }
  footer > :first-child:not(button) { margin-right: auto }
  ::-webkit-scrollbar { width: 8px; height: 8px }
  ::-webkit-scrollbar-thumb { border: 1px solid transparent; border-radius: 4px; background: #c9cdd4 content-box }`

/** A web page of the demo school. `script` runs when the page stands. */
export const htmlPage = (title: string, body: string, script = '') => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><title>${title}</title><link rel="icon" href="data:,"><style>${style}</style>
${body}
<script>${script}</script></html>`

/** A group of which one is chosen, as a row of buttons. The first one is at the start. */
export const choices = (name: string, options: Record<string, string>) =>
  `<div class="row choices">${Object.entries(options)
    .map(
      ([value, text], index) =>
        `<label><input type="radio" name="${name}" value="${value}"${index ? '' : ' checked'}>${text}</label>`,
    )
    .join('')}</div>`
