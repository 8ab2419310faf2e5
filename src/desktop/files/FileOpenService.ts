import type { Served } from '@shared/channels/channelContract'
import {
  type FileDialogOptions,
  fileOpenChannel,
  type FileOpenCommands,
  type PathArgument,
} from '@shared/channels/fileOpen'
import type { Shell, UserFolder } from '@shell/types'
import { execFile } from 'node:child_process'
import { existsSync } from 'node:fs'
import { resolve, sep } from 'node:path'
import { serveChannel } from '../channels'
import { injectShell } from '../startup/desktopShell'

const folderDialog: FileDialogOptions = {
  title: 'Choose a folder',
  buttonLabel: '选择',
  properties: ['openDirectory', 'showHiddenFiles'],
  filters: [{ name: 'All Files', extensions: ['*'] }],
}

const pictureDialog: FileDialogOptions = {
  title: '选择',
  buttonLabel: '选择',
  properties: ['openFile'],
  filters: [{ name: 'Images', extensions: ['jpg', 'png', 'gif', 'jpeg'] }],
}

/** Shows the user's files in their own programs, and lets the user choose some. */
@injectShell
export class FileOpenService implements Served<FileOpenCommands> {
  constructor(private readonly shell: Pick<Shell, 'app' | 'dialogs' | 'opener'>) {
    serveChannel(fileOpenChannel, this)
  }

  async open(path: PathArgument) {
    const existing = existingPath(path)
    try {
      await this.shell.opener.path(existing)
    } catch (error) {
      if (process.platform !== 'linux') throw error
      await this.shell.opener.showInFolder(existing)
    }
    return ''
  }

  async openLocation(path: PathArgument) {
    await this.shell.opener.showInFolder(existingPath(path))
  }

  existsSync(path: PathArgument) {
    return existsSync(joined(path))
  }

  batchExistSync(paths: PathArgument[]) {
    return paths.map((path) => this.existsSync(path))
  }

  execPath(path: string) {
    return new Promise<void>((settle, reject) => {
      execFile(path, (error) => (error ? reject() : settle()))
    })
  }

  async selectOneDir(defaultPath?: string) {
    return (await this.showOpenDialog({ ...folderDialog, defaultPath })).at(-1) ?? ''
  }

  async selectOneImage(defaultPath?: string) {
    return (await this.showOpenDialog({ ...pictureDialog, defaultPath })).at(-1) ?? ''
  }

  /** A dialog that fails counts as cancelled. */
  async showOpenDialog(options: FileDialogOptions) {
    return this.shell.dialogs.open(options).catch((): string[] => [])
  }

  getPath(folder: string) {
    return this.shell.app.path(folder as UserFolder)
  }
}

function joined(path: PathArgument = '') {
  return typeof path === 'string' ? path : path.filter(Boolean).join(sep)
}

function existingPath(path: PathArgument) {
  const whole = joined(path)
  if (!existsSync(whole)) throw new Error('file not exist')
  return resolve(whole)
}
