/*
 * Shows the zoom as a whole percentage in one element, made at the first call and reused, which
 * gets a hiding class two seconds later.
 */
import './ZoomTooltip.css'

const shownMs = 2000

/** Tells how near the view is while it changes. */
export class ZoomTooltip {
  private element: HTMLElement | undefined

  show(zoom: number) {
    this.element ??= document.body.appendChild(document.createElement('div'))
    this.element.className = 'canvas_zoom_tooltip show'
    this.element.textContent = `${Math.floor(100 * zoom)}%`
    setTimeout(() => (this.element!.className = 'canvas_zoom_tooltip hide'), shownMs)
  }

  dispose() {
    this.element?.remove()
  }
}
