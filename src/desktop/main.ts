import { defaultSettings } from '@shared/settings'
import { getService } from '@shared/registry'
import { launch } from '@shell/launch'
import { existsSync, readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, resolve } from 'node:path'
import { LoggerService } from './logging'
import { appInfo } from './startup/appInfo'
import { browserSwitches } from './startup/browserSwitches'
import { pageScript } from './startup/pageScript'
import { readSettings } from './startup/readSettings'
import { startStandIns } from './startup/standIns'
import { startApp } from './startup/startApp'
import { takePictures } from './startup/takePictures'

const project = resolve(import.meta.dirname, '../..')
const build = join(project, 'build')

// Paths count from where the user stands, also when the app starts itself again. It runs in its own folder, which it
// tells the classroom service.
const { env, argv } = process
for (const name of ['CLIENT_SETTINGS', 'CLIENT_DATA']) if (env[name]) env[name] = resolve(env[name])
const pictures = argv.indexOf('--pictures') + 1
if (pictures) argv[pictures] = resolve(argv[pictures])
process.chdir(project)

const { CLIENT_SETTINGS, CLIENT_DATA, XDG_CONFIG_HOME, runmode } = env
const usualProfile = CLIENT_DATA ?? join(XDG_CONFIG_HOME ?? join(homedir(), '.config'), appInfo.name)
/** A second teacher has a profile of her own, and joins the school of the client that runs already. */
const host = argv.includes('--colleague') ? usualProfile : undefined
const profile = host ? join(host, 'colleague') : usualProfile

const bridge = readFileSync(join(build, 'page-scripts/bridge.js'), 'utf8')
let settings = defaultSettings

const shell = launchOrEnd()

// A call to a page that has just gone fails without anybody waiting for it; that must not end the app.
for (const event of ['uncaughtException', 'unhandledRejection'] as const) {
  process.on(event, (error) => getService(LoggerService).error(event, error))
}

try {
  if (pictures) takePictures(shell, argv[pictures])
  await startApp(shell, {
    settings: async () => {
      const given = await readSettings(CLIENT_SETTINGS, runmode)
      return (settings = await startStandIns(given, join(build, 'standins'), profile, host))
    },
    resources: join(project, 'resources'),
    args: argv,
  })
} catch (error) {
  console.error((error as Error).message)
  await shell.app.exit(1)
}

/** Nothing can be logged without a profile folder. */
function launchOrEnd() {
  try {
    return launch({
      ...appInfo,
      profile,
      pages: join(build, 'pages'),
      hosts: { player: join(build, 'player') },
      pageScript: () => pageScript(bridge, settings),
      extra: browserSwitches(process.platform, existsSync('/dev/dri/renderD128')),
    })
  } catch (error) {
    console.error((error as Error).message)
    process.exit(1)
  }
}
