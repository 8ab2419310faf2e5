import type { OwnPage } from '../origin/AppServer.ts'

const rowPx = 32
const paddingPx = 5
export const menuWidthPx = 160
export const menuHeightPx = (rows: number) => rows * rowPx + 2 * paddingPx

const style = `
  body { margin: 0; box-sizing: border-box; height: 100vh; padding: ${paddingPx - 1}px; background: #fff;
    border: 1px solid #C9CDD4; font: 14px/${rowPx}px CCtype, 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif; color: #191D26; user-select: none }
  button { display: block; width: 100%; height: ${rowPx}px; padding: 0 12px; border: 0; border-radius: 6px;
    background: none; color: inherit; font: inherit; text-align: left }
  button:hover, button:focus-visible { background: #F2F3F5; outline: 0 }
  img { display: block; width: 100%; height: 100% }`

const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Tells which entry was chosen by "shell:menu"; none when the user leaves it by Escape. */
export function menuPage(labels: string[]): OwnPage {
  const rows = labels.map((label) => `<button>${escape(label)}</button>`).join('')
  return {
    html: `<title>${escape(labels[0] ?? '')}</title><style>${style}</style><body>${rows}`,
    script: `
      const rows = [...document.querySelectorAll('button')]
      rows.forEach((row, index) => row.addEventListener('click', () => __shell.send('shell:menu', index)))
      addEventListener('keydown', ({ key }) => {
        if (key === 'Escape') __shell.send('shell:menu')
        const step = { ArrowDown: 1, ArrowUp: -1 }[key]
        if (step) rows.at((rows.indexOf(document.activeElement) + step) % rows.length).focus()
      })`,
  }
}

/**
 * The icon as a small window, for desktops without a tray. The user may drag it out of the way. Tells what happens by
 * "shell:panel".
 */
export function panelPage(icon: string, tooltip: string): OwnPage {
  return {
    html: `<title>${escape(tooltip)}</title><style>${style} body { padding: 4px }</style>
      <body><img title="${escape(tooltip)}" draggable="false">`,
    // The address opens every file of this machine, and other programs can read this page: only the bridge knows it.
    script: `
      document.images[0].src = __shell.fileAddress(${JSON.stringify(icon)})
      let grip, isDragged
      addEventListener('pointerdown', ({ button, clientX, clientY, pointerId }) => {
        if (button !== 0) return
        grip = { clientX, clientY }
        isDragged = false
        document.body.setPointerCapture(pointerId)
      })
      addEventListener('pointermove', ({ buttons, clientX, clientY, screenX, screenY }) => {
        if (!(buttons & 1) || !grip) return
        isDragged ||= Math.hypot(clientX - grip.clientX, clientY - grip.clientY) > 4
        if (isDragged) __shell.send('shell:panel', 'move', { x: screenX - grip.clientX, y: screenY - grip.clientY })
      })
      addEventListener('click', () => isDragged || __shell.send('shell:panel', 'click'))
      addEventListener('contextmenu', (event) => {
        event.preventDefault()
        __shell.send('shell:panel', 'menu', { x: event.screenX, y: event.screenY })
      })`,
  }
}
