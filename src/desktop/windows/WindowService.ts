import { createDecorator, uuid } from '@shared/registry'
import type { Shell, ShellWindow } from '@shell/types'
import { injectShell } from '../startup/desktopShell'
import { routeCommands } from './commandRouter'
import { NativeWindow, type NativeWindowOptions } from './NativeWindow'

/** Every native window by its key. A closed one stays until another registers under its key. */
@injectShell
export class WindowService {
  private readonly windows = new Map<string, NativeWindow>()
  private readonly route = routeCommands((key) => this.getWrapperWindow(key))

  constructor(private readonly shell: Shell) {}

  /** Creates no native window yet. With `existing`, the wrapper is for a window that a page has opened. */
  registe(url: string | undefined, options: NativeWindowOptions, existing?: ShellWindow): NativeWindow {
    const key = this.addKeyPrefix(options.key ?? uuid())
    const wrapper = new NativeWindow(key, url, options, this.shell, this.route, existing)
    this.windows.set(key, wrapper)
    return wrapper
  }

  open(url: string, options: NativeWindowOptions): Promise<ShellWindow> {
    return this.registe(url, options).create()
  }

  getWindow(key: string): ShellWindow | undefined {
    return this.getWrapperWindow(key)?.native
  }

  getWrapperWindow(key: string): NativeWindow | undefined {
    return this.windows.get(this.addKeyPrefix(key))
  }

  closeWindow(wrapper: NativeWindow) {
    this.windows.delete(wrapper.key)
    return wrapper.close()
  }

  addKeyPrefix(key: string) {
    return `window_${key}`
  }
}

export const injectWindow = createDecorator(WindowService)
