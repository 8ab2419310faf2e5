import type { MixWindow, WindowCommand } from '@shared/exposed'
import type { StorageRegistry, StoreBackend } from '../stores/types'
import { CancelableEmitter } from './CancelableEmitter'
import { WindowOpenChildWindow } from './child-window/WindowOpenChildWindow'
import { clearAllListener, frameworkGroup, tagListener } from './listenerGroups'
import { crossWindowMessageRegistry } from './messages/CrossWindowMessageRegistry'
import { isWindowOpenWindow } from './pageRelations'
import { ParamsCloner } from './ParamsCloner'
import type { ChildWindowObject, ChildWindowProps, Grouped, PageHandle } from './types'

interface WindowEvent {
  key: string
}

interface PointerPlace {
  x: number
  y: number
}

export interface ManagerEvents {
  show: WindowEvent
  render: WindowEvent
  close: WindowEvent
  hide: WindowEvent
  pointermove: PointerPlace
  pointerup: PointerPlace
}

type ManagerListener<E extends keyof ManagerEvents> = Grouped<(payload: ManagerEvents[E]) => void>

/** The globals of a page that the manager reads and sets. */
export interface ManagedPage {
  opener?: { childWindowManager?: ChildWindowManager } | null
  childWindowManager?: ChildWindowManager
  mixWindow?: MixWindow
  __cKey__?: string
}

/** All child windows and store backends of the app. One lives in the host page; the other pages reach it. */
export class ChildWindowManager implements StorageRegistry {
  /** The name under which the global store is saved. */
  static readonly CACHE_KEY = 'mix_window_global_storage'

  private readonly events = new CancelableEmitter<ManagerEvents>()
  private readonly windows = new Map<string, ChildWindowObject>()
  private readonly storages = new Map<string, StoreBackend>()
  private root: HTMLElement | undefined
  private isInitialised = false
  private loadMode: 'frontend' | 'backend' | undefined

  static getInstance(page: ManagedPage = window as unknown as ManagedPage): ChildWindowManager {
    return (page.childWindowManager ??= isWindowOpenWindow(page as Window)
      ? reachHostManager(page)
      : new ChildWindowManager(page.mixWindow))
  }

  constructor(mixWindow: MixWindow | undefined) {
    // Pages outside the app have no desktop process to hear from.
    if (mixWindow) this.listenToDesktop(mixWindow)
  }

  getLoadMode = () => this.loadMode
  getGroupId = () => frameworkGroup
  getCacheKey = (suffix?: string) => ChildWindowManager.CACHE_KEY + (suffix ? `-${suffix}` : '')
  getMainMessageChannel = () => crossWindowMessageRegistry

  /** A window object that is not registered. */
  createWindow(options: ChildWindowProps): ChildWindowObject {
    return new WindowOpenChildWindow(ParamsCloner.clone(options))
  }

  add(window: ChildWindowObject) {
    const key = window.getKey()
    if (this.windows.has(key)) throw new Error(`child window exists,${key}`)
    this.windows.set(key, window)

    // These outlive the window's closing.
    const own = <F extends object>(listener: F) => tagListener(listener, frameworkGroup)
    window.on(
      'show',
      own(() => this.events.emit('show', { key })),
    )
    window.on(
      'focus',
      own(() => this.blurAll(key)),
    )
    window.on(
      'render',
      own(() => this.events.emit('render', { key })),
    )
    window.on(
      'hide',
      own(() => this.events.emit('hide', { key })),
    )
    window.on(
      'leave',
      own((page) => this.forgetPage(key, page)),
    )
    window.on(
      'close',
      own(() => this.handleClosed(key)),
    )
  }

  /** Forgets a window without closing it. */
  remove(key: string) {
    this.windows.delete(key)
  }

  get(key: string): ChildWindowObject | undefined {
    return this.windows.get(key)
  }

  addStorage(key: string, storage: StoreBackend) {
    if (this.storages.has(key)) throw new Error(`add Storage Error: ${key} exists`)
    this.storages.set(key, storage)
  }

  getStorage(key: string): StoreBackend | undefined {
    return this.storages.get(key)
  }

  getAllStorage(): StoreBackend[] {
    return [...this.storages.values()]
  }

  /** The element that holds the windows drawn inside the host page. */
  setRoot(root: HTMLElement) {
    this.root = root
    this.init()
  }

  getRoot(): HTMLElement | undefined {
    return this.root
  }

  init() {
    if (this.isInitialised || !this.root) return
    this.isInitialised = true
    this.initDrag(this.root)
  }

  on<E extends keyof ManagerEvents>(event: E, listener: ManagerListener<E>) {
    this.events.on(event, tagListener(listener, frameworkGroup))
  }

  off<E extends keyof ManagerEvents>(event: E, listener: ManagerListener<E>) {
    this.events.off(event, listener)
  }

  blurAll(keyToSpare: string) {
    for (const [key, window] of this.windows) if (key !== keyToSpare && window.getType() !== 'windowOpen') window.blur()
  }

  focus(key: string) {
    this.windows.get(key)?.focus()
  }

  blur(key: string) {
    this.windows.get(key)?.blur()
  }

  show(key: string, extraState?: unknown) {
    this.windows.get(key)?.show(extraState)
  }

  hide(key: string) {
    this.windows.get(key)?.hide()
  }

  close(key: string, destroy?: boolean) {
    this.windows.get(key)?.close(destroy)
  }

  closeAll(destroy?: boolean, keysToSpare: string[] = []) {
    for (const [key, window] of this.windows) if (!keysToSpare.includes(key)) window.close(destroy)
  }

  private initDrag(root: HTMLElement) {
    root.addEventListener('pointermove', ({ clientX: x, clientY: y }) => this.events.emit('pointermove', { x, y }))
    root.addEventListener('pointerup', ({ clientX: x, clientY: y }) => this.events.emit('pointerup', { x, y }))
  }

  private handleClosed(key: string) {
    this.forgetPage(key)
    this.events.emit('close', { key })
  }

  /** Nothing may call into a page that is gone. The next one in its window adds what it needs itself. */
  private forgetPage(key: string, page?: PageHandle) {
    clearAllListener(this.events, key)
    crossWindowMessageRegistry.offAllByChildWindowKey(key)
    for (const storage of this.storages.values()) storage.batchOffChange(key)
    if (page) for (const window of this.windows.values()) window.offAllOf(page)
  }

  private listenToDesktop(mixWindow: MixWindow) {
    crossWindowMessageRegistry.regisCrossWindowMessageChannel(mixWindow.messageChannel)
    mixWindow.onBlur(() => mixWindow.setIgnoreMouse(true))
    mixWindow.onChildWindowHide((key) => this.hide(key))
    mixWindow.onChildWindowShow((key) => this.show(key))
    mixWindow.onRequestCommand((command) => this.execute(command))
    void mixWindow.getLoadMode().then((mode) => (this.loadMode = mode))
  }

  private execute({ commandName, params: key }: WindowCommand) {
    if (commandName === 'show') this.show(key)
    else if (commandName === 'hide') this.hide(key)
    else if (commandName === 'close') this.close(key)
  }
}

/**
 * The host page's manager for a child page: every member is the host's own, and listeners carry this window's key, so
 * that they go when it closes. Afterwards the page holds on to the host page by nothing else.
 */
function reachHostManager(page: ManagedPage): ChildWindowManager {
  const host = page.opener?.childWindowManager
  if (!host) throw new Error('This window has lost the page that opened it. Close it and open it again.')
  Object.defineProperty(page, 'opener', { value: { tag: 'replace' }, configurable: true, writable: true })

  const onFromThisPage: ChildWindowManager['on'] = (event, listener) =>
    host.on(event, tagListener(listener, page.__cKey__))
  return new Proxy(host, {
    get(_host, name) {
      if (name === 'on') return onFromThisPage
      const member = Reflect.get(host, name, host)
      return typeof member === 'function' ? member.bind(host) : member
    },
    set: () => false,
  })
}
