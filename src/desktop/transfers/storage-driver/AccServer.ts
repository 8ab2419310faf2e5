import type { Logger } from '@shared/logger'
import { createDecorator } from '@shared/registry'
import type { Settings, StorageSettings } from '@shared/settings'
import { AppName } from '@shared/window-keys'
import type { Shell } from '@shell/types'
import type { ChildProcess } from 'node:child_process'
import { rm } from 'node:fs/promises'
import { WebsocketClient } from '../../classroom-link'
import { getRandomTcpPort } from '../../local-programs/getRandomTcpPort'
import { injectLogger, type LoggerService } from '../../logging'
import { injectSettings } from '../../startup/desktopSettings'
import { injectShell } from '../../startup/desktopShell'
import { getCachePath } from './accFolders'
import { companionProgram, startCompanion } from './companionPrograms'
import { RestartPolicy } from './RestartPolicy'

const ip = '127.0.0.1'
/** The link itself waits another second. */
const connectAgainMs = 1000

/**
 * The storage driver, a program that moves files between this machine, the cloud and its neighbours on the network. It
 * runs as long as the app does, and is started anew when its link keeps failing.
 */
@injectShell
@injectSettings
@injectLogger
export class AccServer {
  /** Outlives every restart of the driver. */
  readonly wsClient: WebsocketClient
  private readonly userData: string
  private readonly policy = new RestartPolicy()
  private started = false
  private port?: number
  private driver?: ChildProcess
  private restartTimer?: NodeJS.Timeout

  constructor(
    private readonly shell: Pick<Shell, 'app'>,
    private readonly settings: Pick<Settings, 'companionFolder' | 'storage'>,
    private readonly logger: Logger & Pick<LoggerService, 'scope'>,
  ) {
    this.userData = shell.app.path('userData')
    const options = { reconnect: false, headers: { appCode: 'client' } }
    this.wsClient = new WebsocketClient('', options, logger.scope('accServer'))
    this.wsClient.on('Open', () => {
      logger.info('AccServer: connect acc server success')
      this.policy.opened()
    })
    this.wsClient.on('Close', () => this.tryRestart())
    shell.app.onBeforeQuit(() => this.close())
    void this.start()
  }

  /** Where the driver keeps uploads in the cloud. */
  getConfig(): StorageSettings {
    return this.settings.storage
  }

  getPath() {
    return companionProgram(this.settings.companionFolder, 'accService', 'dravo-poxlan')
  }

  getCachePath() {
    return getCachePath(this.userData)
  }

  getUrl() {
    return `ws://${ip}:${this.port}/storage-driver`
  }

  async start() {
    if (this.started) return
    this.started = true
    this.port ??= await getRandomTcpPort()
    // Closed while it was looking for a port.
    if (!this.started) return

    const path = this.getPath()
    const args = driverArguments(this.port, this.getCachePath(), this.shell.app.name)
    this.logger.info('AccServer start', path, args.join(' '), 'ws address:', this.getUrl())
    const driver = startCompanion(path, args, { cwd: this.userData, stdio: 'ignore' })
    this.driver = driver
    driver.on('spawn', () => {
      this.logger.info('AccServer start success')
      this.wsClient.reconnect(this.getUrl())
    })
    driver.on('error', (error) => {
      this.logger.error('AccServer start error', error, driver.exitCode)
      if (this.driver === driver) this.tryRestart()
    })
    driver.on('close', () => {
      this.logger.info('AccServer close')
      // One that was stopped may take its time to end, and another one is running by then.
      if (this.driver !== driver) return
      this.driver = undefined
      this.tryRestart()
    })
  }

  close() {
    clearTimeout(this.restartTimer)
    this.restartTimer = undefined
    this.policy.reset()
    this.stop()
  }

  /** Called at every failure of the program or its link. */
  private tryRestart() {
    if (this.restartTimer || !this.started) return
    const delay = this.policy.failed()
    if (delay === undefined) {
      setTimeout(() => this.started && this.wsClient.reconnect(this.getUrl()), connectAgainMs)
      return
    }
    this.stop()
    this.restartTimer = setTimeout(() => void this.restart(delay), delay)
  }

  private async restart(delay: number) {
    const { file } = this.getCachePath()
    this.logger.info(`AccServer restart after ${delay}`, file)
    // What the driver keeps there may be the reason for its failure.
    await rm(file, { recursive: true, force: true }).catch((error) =>
      this.logger.error('AccServer', ' delete cache', error),
    )
    if (!this.restartTimer) return
    this.restartTimer = undefined
    this.policy.restarted()
    this.logger.info('AccServer start restart')
    await this.start()
  }

  private stop() {
    this.started = false
    const { driver } = this
    if (!driver) return
    this.driver = undefined
    this.port = undefined
    try {
      driver.kill()
    } catch (error) {
      this.logger.error('AccServer close error', error)
    }
  }
}

export const injectAccServer = createDecorator(AccServer)

function driverArguments(port: number, { file, logs }: { file: string; logs: string }, appName: string) {
  const args = ['websocket', 'app', '-i', ip, '-p', String(port), '-r', file, '-n', 'acc', '-l', logs]
  args.push('-si', 'ykr', '-ic', 'true')
  if (appName === AppName.dare) args.push('-md', 'false', '-pcl', 'true')
  if (appName === AppName.ykrs) args.push('-mr', 'slave')
  if (process.env.runmode === 'test') args.push('-d', 'all')
  return args
}
