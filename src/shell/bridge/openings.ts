import type { DesktopLink } from './DesktopLink.ts'

interface Opening {
  features: string
  isNew: boolean
}

/** Lets the desktop process decide about every window that the page opens, by script or by a link. */
export function announceOpenings(link: DesktopLink) {
  const openNatively = window.open.bind(window)

  window.open = (url = '', name = '_blank', features = '') => {
    if (/^_(self|top|parent)$/i.test(name)) return openNatively(url, name, features)
    const address = url === '' ? '' : new URL(url, document.baseURI).href
    const frameName = /^_blank$/i.test(name) ? '' : name
    const answer = link.sync('shell:will-open', [address, frameName, features]) as Opening | undefined
    if (!answer) return null
    if (!answer.isNew) return openNatively(address, name, answer.features)
    const opened = openNatively('', name, answer.features)
    // By then the desktop process knows the window, and its next document gets the bridge. What this page puts into the
    // blank one goes with it.
    link.sync('shell:opened', [])
    if (address) opened?.location.replace(address)
    return opened
  }

  // Bubbling to the window comes last, so the page has had its chance to handle the click.
  window.addEventListener('click', (event) => {
    const anchor = event.composedPath().find((each): each is HTMLAnchorElement => each instanceof HTMLAnchorElement)
    if (!anchor?.href || event.defaultPrevented) return
    const target = anchor.target || (event.ctrlKey || event.shiftKey || event.metaKey ? '_blank' : '_self')
    if (/^_(self|top|parent)$/i.test(target)) return
    event.preventDefault()
    window.open(anchor.href, target, 'noopener')
  })
}
