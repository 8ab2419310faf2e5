import { letsKeyPass } from '../window/letsKeyPass.ts'

// Keys by which a browser opens, closes, reloads, searches or enlarges pages. Ctrl+plus would enlarge all windows, for good.
const plainKeys = new Set(['F1', 'F3', 'F5', 'F6', 'F7', 'F11', 'F12'])
const ctrlKeys = new Set([...'defghjklnoprstuw+-=0', 'F4', 'F5'])
const ctrlShiftKeys = new Set([...'bcdijmnortw', 'Delete'])
const altKeys = new Set([...'def', 'ArrowLeft', 'ArrowRight', 'Home'])

function isBrowserKey({ key, ctrlKey, metaKey, shiftKey, altKey }: KeyboardEvent) {
  const name = key.length === 1 ? key.toLowerCase() : key
  if (ctrlKey || metaKey) return (shiftKey && ctrlShiftKeys.has(name)) || ctrlKeys.has(name)
  return altKey ? altKeys.has(name) : plainKeys.has(name)
}

/** Whether an event comes from a text field, also from one in a shadow tree. */
function isInField(event: Event) {
  const [target] = event.composedPath()
  return target instanceof HTMLElement && (target.isContentEditable || target.matches('input, textarea'))
}

const stopZoom = (event: WheelEvent) => event.ctrlKey && event.preventDefault()
const hearWheel = () => window.addEventListener('wheel', stopZoom, { passive: false, capture: true })
const ignoreWheel = () => window.removeEventListener('wheel', stopZoom, true)

/** Pages still hear the keys and clicks. */
function stopBrowserCommands() {
  window.addEventListener(
    'keydown',
    (event) => {
      if (letsKeyPass in window) delete window[letsKeyPass]
      else if (isBrowserKey(event)) event.preventDefault()
    },
    true,
  )

  // The browser's menu offers to go back, print and look at the source. Text fields keep it for copying and pasting.
  window.addEventListener('contextmenu', (event) => isInField(event) || event.preventDefault())
}

/** The keys, clicks and wheel of an embedded page never reach the window around it. */
export function stopBrowserCommandsInFrame() {
  stopBrowserCommands()
  // All the time, as the browser's viewer of PDF files lets the first turns pass while a listener is new.
  hearWheel()

  // Web editors leave a key alone that somebody else has taken.
  const offerToPage = (event: KeyboardEvent) => {
    if (!event.defaultPrevented) return
    Object.defineProperty(event, 'defaultPrevented', { value: false, configurable: true })
    event.preventDefault = () => Reflect.deleteProperty(event, 'defaultPrevented')
  }
  window.addEventListener('keydown', offerToPage, true)
}

/** A window of the app doesn't behave like a browser. */
export function stopBrowserHabits() {
  stopBrowserCommands()

  // Hearing the wheel all the time would slow down scrolling, so only while Ctrl is held, or may be: a page hears the key
  // only while it has the focus, but the wheel whenever the pointer is over it.
  window.addEventListener('keydown', (event) => event.key === 'Control' && hearWheel())
  window.addEventListener('keyup', (event) => event.key === 'Control' && ignoreWheel())
  window.addEventListener('blur', hearWheel)
  window.addEventListener('focus', ignoreWheel)
  if (!document.hasFocus()) hearWheel()

  // It would mark every word of the window.
  const marksAll = ({ key, ctrlKey, metaKey }: KeyboardEvent) => (ctrlKey || metaKey) && key.toLowerCase() === 'a'
  window.addEventListener('keydown', (event) => {
    if (marksAll(event) && !isInField(event)) event.preventDefault()
  })

  // A file dropped where nobody wants it would take the place of the page. These run after the page's own listeners.
  for (const type of ['dragover', 'drop'] as const)
    window.addEventListener(type, (event) => {
      const { dataTransfer, target } = event
      if (event.defaultPrevented || !dataTransfer?.types.includes('Files')) return
      if (target instanceof HTMLInputElement && target.type === 'file') return
      event.preventDefault()
      dataTransfer.dropEffect = 'none'
    })

  // A page in a frame can lead the window around it to another place in our page, which would be told by the address
  // alone. Our own pages change it by the history. The desktop process leads windows as a user of the browser would.
  navigation.addEventListener('navigate', (event) => {
    if (event.hashChange && !event.userInitiated && event.navigationType !== 'traverse') event.preventDefault()
  })

  // Makes the browser ask before it closes the window. The question goes to the desktop process, never to the user.
  window.addEventListener('beforeunload', (event) => event.preventDefault())
}
