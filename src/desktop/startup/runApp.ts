import { serviceRegistry } from '@shared/registry'
import type { Settings } from '@shared/settings'
import type { Shell } from '@shell/types'
import { WsService } from '../classroom-link'
import { HostWindowService } from '../host-window'
import { LoggerService } from '../logging'
import { regisBridge } from '../page-helpers/regisBridge'
import { addPlatformRules } from '../request-rules/platformRequests'
import { serveScreenFrames } from '../screen-frames/serveScreenFrames'
import { captureFolder, SystemService } from '../system'
import { appInfo } from './appInfo'
import { relaunchAfterCrash } from './crashRelaunch'
import { provideSettings } from './desktopSettings'
import { firstWindowDrawn } from './firstWindowDrawn'
import { openApp } from './openApp'
import { quitForUser } from './quitForUser'
import { services as allServices } from './services'
import type { StartOptions } from './startApp'
import { createTray } from './tray'

export interface RunningApp {
  /** Brings it to the user. */
  open(): void
}

/** Runs the app and resolves when its host window is there. */
export async function runApp(shell: Shell, settings: Settings, options: StartOptions): Promise<RunningApp> {
  const { resources, args, registry = serviceRegistry, services = allServices } = options
  const logger = registry.getService(LoggerService)
  const hostWindow = registry.getService(HostWindowService)
  provideSettings(settings, registry)
  await reportCrashes(settings, logger)
  for (const service of services) registry.getService(service)
  registry.getService(WsService).updateOptions({ reconnect: true })
  const system = registry.getService(SystemService)
  // The host page waits for the answer, which takes longer than anything else that it asks.
  void system.getLinuxDistro()
  logger.info('start bootstrap app')

  await shell.app.ready
  addPlatformRules(shell, settings)
  regisBridge(shell, settings, logger)
  serveScreenFrames(shell)
  relaunchAfterCrash(shell)
  shell.on('browser-gone', (restarting) => {
    logger.error('browser-gone', restarting ? 'started again' : 'ended too often')
    if (restarting) void hostWindow.getWindow()?.showOrCreate()
    else void shell.app.exit(1)
  })
  const firstDrawing = firstWindowDrawn(shell)
  const window = await hostWindow.initWindow({
    url: hostPage(takeArgument(args, '--hidden') ? 'hidden' : 'none'),
    loadMode: 'backend',
    closeReCreate: true,
    windowIcon: process.platform === 'linux' ? `${resources}/icon.png` : undefined,
    onCreateNewChildWindow: (name, native) => {
      if (name.includes('filePreview')) void native.styleFrames(hiddenToasts)
    },
  })
  // After a crash it comes back for a user who is there and may be in the middle of a class.
  window.url = hostPage('none')
  // Neither is worth an app that doesn't start.
  const logFailure = (error: unknown) => logger.error('start', error)
  const open = () => void openApp(hostWindow, logger)
  const quit = () => void quitForUser(hostWindow, shell.app)
  // Its picture and its panel would hold up the window that the user waits for.
  void firstDrawing.then(() => createTray(shell, `${resources}/tray.png`, open, quit)).catch(logFailure)
  await blockScrollLock(shell).catch(logFailure)
  void logger.checkArchivelog()
  system.clearTemp(captureFolder)
  logger.info('app started')
  return { open }
}

const hostPage = (loginArgv: 'hidden' | 'none') => `index.html#/mix-window?loginArgv=${loginArgv}`

/** Says whether it was given. It is gone afterwards, so a restart of the app doesn't repeat it. */
function takeArgument(args: string[], name: string) {
  const index = args.indexOf(name)
  if (index < 0) return false
  args.splice(index, 1)
  return true
}

/** While the app runs, the key does nothing in any program. */
async function blockScrollLock({ shortcuts }: Shell) {
  await shortcuts.register('ScrollLock', () => {})
}

/** Previewed web pages bring toasts of their own. */
const hiddenToasts = '.component-toast { display: none !important; opacity: 0 !important }'

async function reportCrashes({ crashReports }: Settings, logger: LoggerService) {
  if (!crashReports) return
  const { startCrashReports } = await import('../logging/crashReports')
  const { version, versionCode } = appInfo
  const release = `${version}.${versionCode}-${process.platform}`
  logger.setCaptureException(startCrashReports({ endpoint: crashReports, release, environment: process.env.runmode }))
}
