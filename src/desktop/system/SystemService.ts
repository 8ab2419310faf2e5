/*
 * Answers what pages ask about this machine and carries out what they want done with it. Each
 * request goes to whoever can meet it: the classroom service over the link, the shell for the app,
 * dialogs and pictures, or the neighbouring modules for login, networks and outside programs. Some
 * methods hand failures to the caller, while orders, waking and clearing folders run on
 * unobserved, so their callers learn nothing of the outcome. Apart from the remembered Linux
 * distribution, the service keeps no results between calls.
 */
import type { Served } from '@shared/channels/channelContract'
import { type BoardInfo, type LinuxDistro, systemChannel, type SystemCommands } from '@shared/channels/system'
import { webAddress } from '@shared/judgeAddress'
import type { Logger } from '@shared/logger'
import { createDecorator } from '@shared/registry'
import type { Shell } from '@shell/types'
import { writeFile } from 'node:fs/promises'
import { hostname } from 'node:os'
import { basename, join } from 'node:path'
import { serveChannel } from '../channels'
import { injectWsService, type WsService } from '../classroom-link'
import { deleteDirAsync } from '../files'
import { loadWindowUtilities } from '../host-window'
import { injectLogger } from '../logging'
import { injectShell } from '../startup/desktopShell'
import { captureDesktop } from './captureDesktop'
import { findLinuxDistro } from './linuxDistro'
import { encodeArgument, pcManager } from './pcManager'
import { autostartMarker, setLoginItem, setMarker } from './startAtLogin'
import { localNetworks, wakeMachines } from './wakeOnLan'

/** Pictures of the desktop go here unless somebody names another folder. */
export const captureFolder = 'DesktopCapture'

/** This machine, and the app as a program on it. */
@injectWsService
@injectShell
@injectLogger
export class SystemService implements Served<SystemCommands> {
  /** Windows effects; absent elsewhere. */
  private readonly utilities = loadWindowUtilities()
  /**
   * Holds the promise and not its result, so that callers who ask while the search still runs
   * share it.
   */
  private distro?: Promise<LinuxDistro>

  constructor(
    private readonly ws: Pick<WsService, 'call'>,
    private readonly shell: Pick<Shell, 'app' | 'dialogs' | 'opener' | 'screen' | 'capture'>,
    private readonly logger: Logger,
  ) {
    serveChannel(systemChannel, this)
  }

  // The app

  isApp = (name: string) => this.shell.app.name === name
  getRunmode = () => process.env.runmode

  relaunchApp() {
    this.shell.app.relaunch()
    this.quitApp()
  }

  quitApp() {
    void this.shell.app.quit()
  }

  /**
   * Windows gets an entry in the registry, other systems a marker file. A failure is only logged
   * as a warning: the promise resolves all the same, so callers can't tell from it whether the
   * setting was made.
   */
  async openAtLogin(enable = true) {
    const { name } = this.shell.app
    const marker = autostartMarker(this.shell.app.path('userData'))
    this.logger.info('openAtLogin', marker)
    try {
      await (process.platform === 'win32' ? setLoginItem(name, enable) : setMarker(marker, enable))
    } catch (error) {
      this.logger.warn('openAtLogin', error)
    }
  }

  async openWebUrl(url: string) {
    // What is opened is the address that this check gives back, not the text that came in. Without
    // one, nothing reaches the opener.
    const address = webAddress(url)
    if (!address) throw new Error(`Only web addresses are opened, not “${url}”.`)
    await this.shell.opener.url(address)
  }

  // The machine

  reboot() {
    this.order('method.device.reboot')
  }

  shutdown() {
    this.order('method.device.shutdown')
  }

  getComputerName = () => hostname()
  updateComputerName = (name: string) => this.ws.call('method.device.setComputerName', { name })
  getComputerInfo = () => this.ws.call('sysinfo.systemInfo', null)
  getPerformanceInfo = () => this.ws.call('sysinfo.performanceInfo', null)

  async isShowHardwareTab(): Promise<boolean> {
    return (await this.ws.call('sysinfo.showHardwareTab', null))?.show
  }

  async getBoardInfo(): Promise<BoardInfo> {
    // An answer of null becomes an object whose three fields are undefined. The serial number
    // changes its name on the way, from sn to snCode.
    const { boardProduct, boardBrand, sn } = (await this.ws.call('method.device.board.product', null)) ?? {}
    return { boardProduct, boardBrand, snCode: sn }
  }

  /**
   * Unlike getBoardInfo, this rejects when the service answers null, since the property is read
   * without a fallback.
   */
  async getDeviceBoardProduct(): Promise<string> {
    return (await this.ws.call('method.device.board.product', null)).boardProduct
  }

  /** Asked once; the answer doesn't change while the app runs. */
  async getLinuxDistro() {
    // Null stands for a system other than Linux, while a Linux that isn't recognised gives
    // 'OTHER'.
    if (process.platform !== 'linux') return null
    this.distro ??= findLinuxDistro().then((distro) => {
      this.logger.info('Linux Distro Finally', distro)
      return distro
    })
    return this.distro
  }

  // Its networks, and its users' school

  getLocationIp = () => localNetworks()

  wakeUp(macs: string[]) {
    // The networks are read anew for each call, so a changed connection counts at once. The caller
    // doesn't wait for the waking.
    void wakeMachines(macs, localNetworks(), this.logger)
  }

  setUserInfo = (user: object) => this.ws.call('common.setUserInfo', user)
  setSchoolInfo = (school: object) => this.ws.call('common.setSchoolInfo', school)

  // Its files

  async saveFile(base64: string, defaultPath: string) {
    // A dialog that fails is treated like one that was cancelled: nothing is written. A failure to
    // write does reach the caller.
    const path = await this.shell.dialogs.save({ defaultPath }).catch(() => undefined)
    if (path) await writeFile(path, base64, 'base64')
  }

  /**
   * The default is worked out at each call: DesktopCapture within the shell's temporary folder. A
   * folder given by the caller is used as it is.
   */
  getCurrentDesktopCaptureFilePath(folder = join(this.shell.app.path('temp'), captureFolder)) {
    return captureDesktop(this.shell, folder)
  }

  /** Deletes a folder that lies directly in the system's folder for temporary files. */
  clearTemp(folder: string) {
    // A name with a separator differs from its last part: 'captures/inner' gives 'inner' and is
    // refused. The dots equal their own last part and need checks of their own, since they would
    // lead to the temporary folder itself or the one above it. An empty name would also mean the
    // temporary folder.
    if (!folder || folder !== basename(folder) || folder === '.' || folder === '..')
      throw new Error(`“${folder}” is no folder name.`)
    // The check above throws at once, but the deletion goes on after the method has returned.
    void deleteDirAsync(join(this.shell.app.path('temp'), folder))
  }

  // Its windows, on Windows

  setWindowParent = (child: number, parent: number) => this.utilities?.WindowsSetParent?.(child, parent)
  setWindowFocus = (handle: number) => this.utilities?.WindowsSetForegroundWindow?.(handle)
  switchToNewDesktop = (argument?: unknown) => this.utilities?.SwitchToNewDesktop?.(argument)
  openFullScreen = (handle: number) => this.utilities?.OpenFullScreen?.(handle)
  closeFullScreen = (handle: number) => this.utilities?.CloseFullScreen?.(handle)
  stopComboKey = () => this.utilities?.StopComboKey?.()
  restoreComboKey = () => this.utilities?.RestoreComboKey?.()

  getIsQQPcMgrInstalled = async () => (await pcManager.installFolder()) !== ''
  downloadQQPcMgr = () => pcManager.download()
  runQQPcMgr = (args: string[] = []) => pcManager.run('QQPCTray.exe', args)
  /**
   * Only these arguments are encoded: 'a:b:c' is passed as 'a:Yg==:c'. Those of runQQPcMgr go out
   * unchanged.
   */
  registerQQPcMgr = (args: string[] = []) => pcManager.run('QQPCMgr.exe', args.map(encodeArgument))

  /** The machine may be gone before it answers. */
  private order(method: string) {
    // Without the catch, a connection lost to the shutdown would end in an unhandled rejection. A
    // refused order goes unnoticed here as well.
    this.ws.call(method, null).catch(() => {})
  }
}

export const injectSystemService = createDecorator(SystemService)
