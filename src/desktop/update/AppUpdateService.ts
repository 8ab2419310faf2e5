/*
 * Passes update requests on to the classroom service through `ws.call` and returns its promises as
 * they are. News comes back the other way: one `Message` handler sorts the pushed messages by
 * method onto an in-process emitter, where each listener adds and removes itself. The relaunch is
 * the request with steps of its own here: it checks the name, looks up the installed path, tells
 * the service, then hands the path to the shell and quits.
 */
import { appUpdaterChannel, type AppUpdaterCommands } from '@shared/channels/appUpdater'
import type { Served } from '@shared/channels/channelContract'
import type { Logger } from '@shared/logger'
import type { UpdateCheckResult, UpdateProgress, UpdateStatus } from '@shared/update'
import { AppName } from '@shared/window-keys'
import type { Shell } from '@shell/types'
import { EventEmitter } from 'node:events'
import { serveChannel } from '../channels'
import { injectWsService, type WsService } from '../classroom-link'
import { readRegistryValue } from '../local-programs/readRegistryValue'
import { injectLogger, type LoggerService } from '../logging'
import { injectShell } from '../startup/desktopShell'
import { askForInstalledApp, installedAppQuery } from './installedApp'

/** How long the classroom service may take to get ready for the new version. */
const farewellMs = 5000

/** Hands the pages' update requests to the classroom service, which does the work, and starts the new version. */
@injectWsService
@injectShell
@injectLogger
export class AppUpdateService implements Served<AppUpdaterCommands> {
  private readonly logger: Logger
  /**
   * Each event carries a single value, the `param` of the pushed message.
   */
  private readonly events = new EventEmitter<{ progress: [UpdateProgress]; autoUpdate: [UpdateCheckResult] }>()

  constructor(
    private readonly ws: Pick<WsService, 'call' | 'on'>,
    private readonly shell: { app: Pick<Shell['app'], 'relaunch' | 'quit'> },
    logger: Pick<LoggerService, 'scope'>,
    private readonly machine = { platform: process.platform as string, askForInstalledApp },
  ) {
    this.logger = logger.scope('versionUpdateService')
    // Every window may listen.
    this.events.setMaxListeners(0)
    serveChannel(appUpdaterChannel, this)
    // Subscribed once, in the constructor. Messages with another method match neither line and are
    // dropped.
    ws.on('Message', (message) => {
      if (message?.method === 'update.progress.push') this.events.emit('progress', message.param)
      if (message?.method === 'update.checkUpdate.push') this.events.emit('autoUpdate', message.param)
    })
  }

  checkUpdate = (): Promise<UpdateCheckResult> => this.ws.call('update.checkUpdate', null)
  /**
   * The working directory is read at each call, not once at the start.
   */
  checkVersionMatch = () => this.ws.call('update.checkVersionMatch', { path: process.cwd() })
  enableAutoPackageUpdateSetup = (enable: boolean) => this.ws.call('update.enableAutoPackageUpdateSetup', { enable })
  startDownload = () => this.ws.call('update.startDownload', null)
  startSetup = () => this.ws.call('update.startSetup', null)
  isUpdating = (): Promise<UpdateStatus> => this.ws.call('update.isUpdating', null)
  disableCurrentLatestVersionNotification = () => this.ws.call('update.disableCurrentLatestVersionNotification', null)

  onProgress(handler: (progress: UpdateProgress) => void) {
    this.events.on('progress', handler)
    // `void` drops the emitter that `off` returns, so stopping gives nothing back.
    return () => void this.events.off('progress', handler)
  }

  onAutoUpdate(handler: (result: UpdateCheckResult) => void) {
    this.events.on('autoUpdate', handler)
    return () => void this.events.off('autoUpdate', handler)
  }

  /** Quits and starts the version that is installed now. */
  async manualRelaunch(appName: string) {
    // Comes before every other step, so that a wrong name leaves the service untold and the
    // program running.
    if (appName !== AppName.dare) {
      const message = `invalid relaunch app type: ${appName}`
      this.logger.error(message)
      throw new Error(message)
    }
    // Looked up before the farewell: if this throws, the service has heard nothing and the program
    // does not quit.
    const path = await this.findNewestPath()
    // The limit starts only now, so the time that the lookup took does not count towards it.
    const tooLong = new Promise((resolve) => setTimeout(resolve, farewellMs))
    // Goes on at the answer, at a failure or after 5000 ms, whichever is first. Without the
    // `catch` a failed call would stop the relaunch.
    await Promise.race([this.ws.call('update.relaunch', null).catch(() => {}), tooLong])
    this.logger.info('relaunch path', path)
    // Must come before `quit`. Without a path it gets undefined, as it does everywhere but on
    // Windows.
    this.shell.app.relaunch(path)
    void this.shell.app.quit()
  }

  /** Only Windows installs each version in a place of its own; elsewhere the running program was replaced. */
  private async findNewestPath(): Promise<string | undefined> {
    if (this.machine.platform !== 'win32') return undefined
    this.logger.info('get newest path', installedAppQuery)
    try {
      // The `await` is inside the `try`, so a failed query is logged and wrapped below just like
      // an answer that can't be read.
      return readRegistryValue(await this.machine.askForInstalledApp(), this.machine.platform)
    } catch (error) {
      this.logger.error('get newest path', error)
      // `?? error` covers thrown values without a message, such as a plain string; `cause` keeps
      // the first error.
      throw new Error(`AppUpdateService:manualRelaunch Error: ${(error as Error)?.message ?? error}`, { cause: error })
    }
  }
}
