import type { FileInfo } from '../exposed'
import type { ChannelContract } from './channelContract'

export type LinuxDistro = 'KOS' | 'UOS' | 'OTHER'

export interface NetworkInterface {
  address: string
  netmask: string
  family: string
  mac?: string
}

export interface BoardInfo {
  boardProduct: string
  boardBrand: string
  snCode: string
}

/** The machine and the app itself. */
export interface SystemCommands {
  isApp(name: string): Promise<boolean>
  /** null on other systems than Linux. */
  getLinuxDistro(): Promise<LinuxDistro | null>
  getIsQQPcMgrInstalled(): Promise<boolean>
  /** Asks the user where to save the Base64 data. */
  saveFile(base64: string, defaultPath: string): Promise<void>
  getRunmode(): Promise<string | undefined>
  getLocationIp(): Promise<NetworkInterface[]>
  /** Wakes machines over the local network. */
  wakeUp(macs: string[]): Promise<void>
  downloadQQPcMgr(): Promise<void>
  runQQPcMgr(args?: string[]): Promise<void>
  registerQQPcMgr(args?: string[]): Promise<void>
  reboot(): Promise<void>
  shutdown(): Promise<void>
  updateComputerName(name: string): Promise<unknown>
  getComputerInfo(): Promise<any>
  getPerformanceInfo(): Promise<any>
  isShowHardwareTab(): Promise<boolean>
  relaunchApp(): Promise<void>
  quitApp(): Promise<void>
  /** http and https only. */
  openWebUrl(url: string): Promise<void>
  openAtLogin(enable?: boolean): Promise<void>
  getDeviceBoardProduct(): Promise<string>
  getBoardInfo(): Promise<BoardInfo>
  getComputerName(): Promise<string>
  getCurrentDesktopCaptureFilePath(folder?: string): Promise<FileInfo>

  /** Native window handles. */
  setWindowParent(child: number, parent: number): void
  setWindowFocus(handle: number): void
  switchToNewDesktop(argument?: unknown): void
  closeFullScreen(handle: number): void
  openFullScreen(handle: number): void
  setUserInfo(user: object): void
  setSchoolInfo(school: object): void
  stopComboKey(): void
  restoreComboKey(): void
  /** Deletes a folder that lies directly in the system's folder for temporary files. */
  clearTemp(folder: string): void
}

export const systemChannel: ChannelContract<SystemCommands> = {
  name: 'System',
  commands: {
    isApp: 'invoke',
    getLinuxDistro: 'invoke',
    getIsQQPcMgrInstalled: 'invoke',
    saveFile: 'invoke',
    getRunmode: 'invoke',
    getLocationIp: 'invoke',
    wakeUp: 'invoke',
    downloadQQPcMgr: 'invoke',
    runQQPcMgr: 'invoke',
    registerQQPcMgr: 'invoke',
    reboot: 'invoke',
    shutdown: 'invoke',
    updateComputerName: 'invoke',
    getComputerInfo: 'invoke',
    getPerformanceInfo: 'invoke',
    isShowHardwareTab: 'invoke',
    relaunchApp: 'invoke',
    quitApp: 'invoke',
    openWebUrl: 'invoke',
    openAtLogin: 'invoke',
    getDeviceBoardProduct: 'invoke',
    getBoardInfo: 'invoke',
    getComputerName: 'invoke',
    getCurrentDesktopCaptureFilePath: 'invoke',
    setWindowParent: 'call',
    setWindowFocus: 'call',
    switchToNewDesktop: 'call',
    closeFullScreen: 'call',
    openFullScreen: 'call',
    setUserInfo: 'call',
    setSchoolInfo: 'call',
    stopComboKey: 'call',
    restoreComboKey: 'call',
    clearTemp: 'call',
  },
}
