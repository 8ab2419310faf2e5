import { placeInArea, type Rect } from '@shared/window-geometry'
import type { ChildWindowObject, ChildWindowProps, PageHandle } from '../types'
import { WindowEvents } from './WindowEvents'

const notSupported = (): never => {
  throw new Error('not support')
}

/**
 * A window drawn as an element inside the host page. It announces each change and carries it out when its view has
 * taken it over.
 */
export class DomChildWindow implements ChildWindowObject {
  private readonly options: ChildWindowProps
  private readonly events: WindowEvents
  private readonly windowRect: Rect
  private element: HTMLElement | undefined
  private hasFocus = false
  private isRendered = false
  private isVisible: boolean

  constructor(options: ChildWindowProps) {
    this.options = { ...options }
    this.events = new WindowEvents(options.cKey)
    this.isVisible = Boolean(options.show)
    const { width, height, position } = options
    const area = { x: 0, y: 0, width: screen.availWidth, height: screen.availHeight }
    this.windowRect = { ...placeInArea(options, area, position), width, height }
  }

  getKey = () => this.options.cKey
  getType = () => this.options.loadType
  getOptions = () => this.options
  getRect = () => this.windowRect
  /** The element that shows the window. Callers of a native window expect its page here. */
  getHandler = () => this.element as unknown as PageHandle | undefined
  getContentElement = () => this.element?.firstElementChild
  isFoucs = () => this.hasFocus
  isDestroyed = () => !this.isRendered
  isRunning = () => this.isRendered
  isShow = () => this.isRendered && this.isVisible

  on: WindowEvents['on'] = (event, listener) => this.events.on(event, listener)
  once: WindowEvents['once'] = (event, listener) => this.events.once(event, listener)
  off: WindowEvents['off'] = (event, listener) => this.events.off(event, listener)
  offAllOf = (page: PageHandle) => this.events.offAllOf(page)

  setHandler(element: HTMLElement) {
    if (this.element) throw new Error('child window only setElement once')
    this.element = element
    this.on('hide', () => window.mixWindow?.setIgnoreMouse(true))
    element.addEventListener('pointerdown', () => this.focus())
  }

  render() {
    if (this.isRendered) return
    this.events.emit('rendering', () => {
      this.isRendered = true
      this.events.emit('render')
    })
  }

  show(extraState?: unknown) {
    this.updateExtraState(extraState)
    this.render()
    this.events.emit('showing', () => {
      this.isVisible = true
      this.events.emit('show')
    })
  }

  updateExtraState(state: unknown) {
    if (state === undefined || state === null) return
    this.options.extraState = state
    this.events.emit('extraStateUpdate')
  }

  hide() {
    if (!this.isVisible) return
    this.isVisible = false
    this.events.emit('hiding', () => this.events.emit('hide'))
  }

  close() {
    if (!this.isRendered) return
    this.events.emit('closing', () => {
      this.isRendered = false
      window.mixWindow?.setIgnoreMouse(true)
      this.events.emit('close')
    })
  }

  focus() {
    this.hasFocus = true
    this.events.emit('focus')
  }

  blur() {
    this.hasFocus = false
    this.events.emit('blur')
  }

  // The native window below the mouse decides this for the whole host page.
  setIgnoreMouseEvents() {}

  minimize = notSupported
  maximize = notSupported
  unmaximize = notSupported
  isMaximize = notSupported
  setFullscreen = notSupported
  isFullScreen = notSupported
  setSize = notSupported
}
