import type { ChannelContract } from './channelContract'

/** A path, or its pieces; empty pieces are left out. */
export type PathArgument = string | string[]

export interface FileDialogOptions {
  title?: string
  defaultPath?: string
  buttonLabel?: string
  /** Extensions without the dot. */
  filters?: { name: string; extensions: string[] }[]
  properties?: ('openFile' | 'openDirectory' | 'multiSelections' | 'showHiddenFiles')[]
  /** For `closeOpenDialog`, which closes all dialogs of an id. */
  dialogId?: string
}

export interface FileOpenCommands {
  /** Opens with the user's program for it; fails with "file not exist". */
  open(path: PathArgument): Promise<string>
  openLocation(path: PathArgument): Promise<void>
  execPath(path: string): Promise<void>
  existsSync(path: PathArgument): Promise<boolean>
  batchExistSync(paths: PathArgument[]): Promise<boolean[]>
  /** Empty when the user cancels. */
  selectOneDir(defaultPath?: string, dialogId?: string): Promise<string>
  selectOneImage(defaultPath?: string, dialogId?: string): Promise<string>
  /** "desktop", "documents", "temp", ... */
  getPath(folder: string): Promise<string>
  showOpenDialog(options: FileDialogOptions): Promise<string[]>
  /** As if the user cancelled. */
  closeOpenDialog(dialogId: string): void
}

export const fileOpenChannel: ChannelContract<FileOpenCommands> = {
  name: 'FileOpen',
  commands: {
    open: 'invoke',
    openLocation: 'invoke',
    execPath: 'invoke',
    existsSync: 'invoke',
    batchExistSync: 'invoke',
    selectOneDir: 'invoke',
    selectOneImage: 'invoke',
    getPath: 'invoke',
    showOpenDialog: 'invoke',
    closeOpenDialog: 'call',
  },
}
