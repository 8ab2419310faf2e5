/*
 * Serves a channel through which pages open files, start companion programs and ask the user for
 * files or folders. Paths come whole or in pieces and are joined first; opening or showing one
 * also requires that it exists. Dialogs go through showOpenDialog, which ties those with an id to
 * an abort signal, so that closeOpenDialog can close them later. The map of controllers is the
 * only state that changes between calls.
 */
import type { Served } from '@shared/channels/channelContract'
import {
  type FileDialogOptions,
  fileOpenChannel,
  type FileOpenCommands,
  type PathArgument,
} from '@shared/channels/fileOpen'
import type { Settings } from '@shared/settings'
import type { Shell, UserFolder } from '@shell/types'
import { execFile } from 'node:child_process'
import { existsSync } from 'node:fs'
import { realpath } from 'node:fs/promises'
import { resolve, sep } from 'node:path'
import { serveChannel } from '../channels'
import { injectSettings } from '../startup/desktopSettings'
import { injectShell } from '../startup/desktopShell'
import { isProgram } from '@shared/isProgram'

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
@injectSettings
export class FileOpenService implements Served<FileOpenCommands> {
  private readonly companionFolder: string
  /** Closes the dialogs of an id. A page may open several under the same one. */
  private readonly closable = new Map<string, AbortController>()

  constructor(
    private readonly shell: Pick<Shell, 'app' | 'dialogs' | 'opener'>,
    { companionFolder }: Pick<Settings, 'companionFolder'>,
  ) {
    this.companionFolder = companionFolder
    serveChannel(fileOpenChannel, this)
  }

  /** Files come from students, colleagues and the cloud, so one that would run is shown in its folder instead. */
  async open(path: PathArgument) {
    // Throws before anything is opened when the path is missing, so the program check and the
    // shell get an absolute path that was there a moment ago.
    const existing = existingPath(path)
    if (isProgram(existing)) {
      await this.shell.opener.showInFolder(existing)
      return ''
    }
    try {
      await this.shell.opener.path(existing)
    } catch (error) {
      // On Linux a file that can't be opened is shown in its folder instead; on other platforms
      // the caller gets the error.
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

  /** Starts a companion program. Pages may not start any other. */
  async execPath(path: string) {
    // A link may lead out of the folder.
    const [program, folder] = await Promise.all([realpath(path), realpath(this.companionFolder)])
    // Both sides are real paths by now, so links and ".." are resolved. The separator at the end
    // keeps out a neighbour whose name merely begins alike, such as "companions2" beside
    // "companions".
    if (!program.startsWith(folder + sep)) throw new Error(`“${path}” is no program that comes with the app.`)
    await new Promise<void>((settle, reject) => {
      // Calls back when the program has ended, so the page waits that long. A program that can't
      // start or ends with an error code rejects, without a reason.
      execFile(program, (error) => (error ? reject() : settle()))
    })
  }

  async selectOneDir(defaultPath?: string, dialogId?: string) {
    // A cancelled or failed dialog gives an empty list, which becomes the empty text here.
    return (await this.showOpenDialog({ ...folderDialog, defaultPath, dialogId })).at(-1) ?? ''
  }

  async selectOneImage(defaultPath?: string, dialogId?: string) {
    return (await this.showOpenDialog({ ...pictureDialog, defaultPath, dialogId })).at(-1) ?? ''
  }

  /** A dialog that fails counts as cancelled. */
  async showOpenDialog({ dialogId, ...options }: FileDialogOptions) {
    const signal = dialogId ? this.signalOf(dialogId) : undefined
    return this.shell.dialogs.open({ ...options, signal }).catch((): string[] => [])
  }

  closeOpenDialog(dialogId: string) {
    this.closable.get(dialogId)?.abort()
    // An aborted signal stays aborted, so the controller has to go: the next dialog under this id
    // would otherwise be closed from the start.
    this.closable.delete(dialogId)
  }

  /**
   * Gives dialogs under one id the same signal, so that one abort reaches all of them.
   */
  private signalOf(dialogId: string) {
    const known = this.closable.get(dialogId) ?? new AbortController()
    this.closable.set(dialogId, known)
    return known.signal
  }

  getPath(folder: string) {
    return this.shell.app.path(folder as UserFolder)
  }
}

function joined(path: PathArgument = '') {
  // Empty pieces are dropped, so "/x", "" and "a" give "/x/a" without a doubled separator. No
  // pieces at all give the empty text, which never exists as a file.
  return typeof path === 'string' ? path : path.filter(Boolean).join(sep)
}

function existingPath(path: PathArgument) {
  const whole = joined(path)
  if (!existsSync(whole)) throw new Error('file not exist')
  return resolve(whole)
}
