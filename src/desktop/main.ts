import { launch } from '@shell/launch'
import { existsSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, resolve } from 'node:path'
import { appInfo } from './startup/appInfo'
import { browserSwitches } from './startup/browserSwitches'
import { readSettings } from './startup/readSettings'
import { startStandIns } from './startup/standIns'
import { startApp } from './startup/startApp'
import { takePictures } from './startup/takePictures'

const project = resolve(import.meta.dirname, '../..')
const { CLIENT_SETTINGS, CLIENT_DATA, XDG_CONFIG_HOME, runmode } = process.env
const profile = CLIENT_DATA ?? join(XDG_CONFIG_HOME ?? join(homedir(), '.config'), appInfo.name)

const shell = launch({
  ...appInfo,
  profile,
  pages: join(project, 'build/pages'),
  hosts: { player: join(project, 'build/player') },
  extra: browserSwitches(process.platform, existsSync('/dev/dri/renderD128')),
})

await startApp(shell, {
  settings: () => startStandIns(readSettings(CLIENT_SETTINGS, runmode), join(project, 'build/standins'), profile),
  resources: join(project, 'resources'),
  args: process.argv,
})

const pictures = process.argv.indexOf('--pictures')
if (pictures >= 0) await takePictures(shell, resolve(process.argv[pictures + 1]))
