const rowPx = 32
const paddingPx = 5
export const menuWidthPx = 160
export const menuHeightPx = (rows: number) => rows * rowPx + 2 * paddingPx

const style = `
  body { margin: 0; box-sizing: border-box; height: 100vh; padding: ${paddingPx - 1}px; background: #fff;
    border: 1px solid #C9CDD4; font: 14px/${rowPx}px CCtype, sans-serif; color: #191D26; user-select: none }
  button { display: block; width: 100%; height: ${rowPx}px; padding: 0 12px; border: 0; border-radius: 6px;
    background: none; color: inherit; font: inherit; text-align: left }
  button:hover, button:focus-visible { background: #F2F3F5; outline: 0 }
  img { display: block; width: 100%; height: 100% }`

const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Tells which entry was chosen by "shell:menu"; none when the user leaves it by Escape. */
export function menuPage(labels: string[]) {
  const rows = labels.map((label) => `<button>${escape(label)}</button>`).join('')
  return `<!doctype html><meta charset="utf-8"><title>${escape(labels[0] ?? '')}</title><style>${style}</style>${rows}
<script>
  const rows = [...document.querySelectorAll('button')]
  rows.forEach((row, index) => row.addEventListener('click', () => __shell.send('shell:menu', index)))
  addEventListener('keydown', ({ key }) => {
    if (key === 'Escape') __shell.send('shell:menu')
    const step = { ArrowDown: 1, ArrowUp: -1 }[key]
    if (step) rows.at((rows.indexOf(document.activeElement) + step) % rows.length).focus()
  })
</script>`
}

/** The icon as a small window, for desktops without a tray. Tells clicks by "shell:panel". */
export function panelPage(iconAddress: string, tooltip: string) {
  return `<!doctype html><meta charset="utf-8"><title>${escape(tooltip)}</title><style>${style} body { padding: 4px }</style>
<img src="${escape(iconAddress)}" title="${escape(tooltip)}" draggable="false">
<script>
  addEventListener('click', () => __shell.send('shell:panel', 'click'))
  addEventListener('contextmenu', (event) => {
    event.preventDefault()
    __shell.send('shell:panel', 'menu', { x: event.screenX, y: event.screenY })
  })
</script>`
}
