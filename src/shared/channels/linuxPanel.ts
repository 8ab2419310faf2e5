import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

export interface DesktopAction {
  exec: string
  actionName: string
  actionUid: string
  terminal: boolean
}

export interface DesktopWindow {
  id: string
  caption: string
  iconPath: string
  application: string
  actions: DesktopAction[]
}

export interface DesktopPicture {
  imagePath: string
  width: number
  height: number
}

export interface PanelTaskbarWindowCommands {
  listItems(): Promise<DesktopWindow[]>
  supportWm(): Promise<boolean>
  start(): Promise<void>
  startWindowPreviewScreenshotCapture(request: unknown): Promise<void>
  startScreenshotCapture(request: { appId: string; winIds: string[] }): Promise<void>
  startPreviewWindow(windowId: string): Promise<void>
  endPreviewWindow(): Promise<void>
  captureDesktopWindow(): Promise<DesktopPicture>
  toggleWindow(windowId: string): void
  closeWindow(windowId: string): void
  showWindow(windowId: string): void
  batchCloseWindow(windowIds: string[]): void
  execAction(exec: string, terminal: boolean): void
  toggleDesktop(show: boolean): Promise<void>
  onChange(handler: () => void): Unsubscribe
  onScreenshotChange(handler: (event: { appId: string; result: DesktopPicture[] }) => void): Unsubscribe
  onFocusChange(handler: (windowId: string) => void): Unsubscribe
  onWindowPreviewScreenshotChange(
    handler: (event: { result: DesktopPicture & { x: number; y: number } }) => void,
  ): Unsubscribe
}

export const panelTaskbarWindowChannel: ChannelContract<PanelTaskbarWindowCommands> = {
  name: 'panel-taskbar-window',
  commands: {
    listItems: 'invoke',
    supportWm: 'invoke',
    start: 'invoke',
    startWindowPreviewScreenshotCapture: 'invoke',
    startScreenshotCapture: 'invoke',
    startPreviewWindow: 'invoke',
    endPreviewWindow: 'invoke',
    captureDesktopWindow: 'invoke',
    toggleWindow: 'call',
    closeWindow: 'call',
    showWindow: 'call',
    batchCloseWindow: 'call',
    execAction: 'call',
    toggleDesktop: 'done',
    onChange: 'listen',
    onScreenshotChange: 'listen',
    onFocusChange: 'listen',
    onWindowPreviewScreenshotChange: 'listen',
  },
}

export interface StatusItem {
  id: string
  tooltip: string
  /** May be empty. */
  iconPath: string
}

export interface PanelStatusNotifierCommands {
  listItems(): Promise<StatusItem[]>
  start(): Promise<void>
  toggleWindow(id: string): void
  activate(id: string, x: number, y: number): void
  secondaryActivate(id: string, x: number, y: number): void
  contextMenu(id: string, x: number, y: number): void
  setFrontend(handle: number, x: number, y: number, width: number, height: number): void
  onChange(handler: () => void): Unsubscribe
}

export const panelStatusNotifierChannel: ChannelContract<PanelStatusNotifierCommands> = {
  name: 'panel-status-notifier',
  commands: {
    listItems: 'invoke',
    start: 'invoke',
    toggleWindow: 'call',
    activate: 'call',
    secondaryActivate: 'call',
    contextMenu: 'call',
    setFrontend: 'call',
    onChange: 'listen',
  },
}

export interface PanelCommands {
  start(): Promise<void>
  stop(): Promise<void>
  setFrontend(handle: number, x: number, y: number, width: number, height: number): void
  execActionCommand(exec: string, terminal: boolean, desktopFile?: string): void
}

export const panelChannel: ChannelContract<PanelCommands> = {
  name: 'panel',
  commands: { start: 'invoke', stop: 'invoke', setFrontend: 'call', execActionCommand: 'call' },
}

export interface InstalledApplication {
  id: string
  name: string
  pinyin: string
  firstLetters: string
  iconPath: string
  actions: DesktopAction[]
}

export interface PanelStartMenuCommands {
  start(): Promise<void>
  stop(): Promise<void>
  getAll(): Promise<InstalledApplication[]>
  execApplication(id: string): void
  onAppChange(handler: () => void): Unsubscribe
  onWinKeyHandler(handler: () => void): Unsubscribe
}

export const panelStartMenuChannel: ChannelContract<PanelStartMenuCommands> = {
  name: 'panel-start-menu',
  commands: {
    start: 'invoke',
    stop: 'invoke',
    getAll: 'invoke',
    execApplication: 'call',
    onAppChange: 'listen',
    onWinKeyHandler: 'listen',
  },
}
