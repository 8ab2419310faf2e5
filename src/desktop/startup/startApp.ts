import { type ServiceClass, serviceRegistry } from '@shared/registry'
import type { Settings } from '@shared/settings'
import type { Shell } from '@shell/types'
import { LoggerService } from '../logging'
import { provideShell } from './desktopShell'
import type { RunningApp } from './runApp'

export interface StartOptions {
  /** Gives the settings of this run, once it is certain that this is the only instance. */
  settings: () => Promise<Settings>
  /** Folder of the app's pictures. */
  resources: string
  /** Those of the process; a restart takes what is left of them. */
  args: string[]
  registry?: typeof serviceRegistry
  /** Created in this order before the first window opens. */
  services?: ServiceClass[]
}

/** The app itself. Starting the browser takes longest, so this is read meanwhile. */
const readApp = () => import('./runApp')

/** Starts the app and resolves when its host window is there. False: it runs already. */
export async function startApp(shell: Shell, options: StartOptions) {
  const { registry = serviceRegistry } = options
  // The name under which the classroom service announces its port.
  process.env.NATIVE_WEBSOCKET_SERVICE = 'Quendal'
  provideShell(shell, registry)
  const logger = registry.getService(LoggerService)

  // Until it runs there is nothing to bring forward.
  let app: RunningApp | undefined
  if (!(await shell.app.lock(() => app?.open()))) {
    logger.info('gotTheLock fail')
    console.info('The client runs already and shows its window. Quit it first to start anew.')
    await shell.app.exit(0)
    return false
  }

  const [settings, { runApp }] = await Promise.all([options.settings(), readApp()])
  app = await runApp(shell, settings, options)
  return true
}
