import type { ServiceId } from '../di/container'

export const commandNames = [
  'redo',
  'undo',
  'nextPage',
  'prevPage',
  'nextPagePure',
  'prevPagePure',
  'selectAll',
  'copyElements',
  'copyText',
  'cutElements',
  'cutText',
  'pasteElements',
  'deleteElements',
  'setLock',
  'elementToTop',
  'elementToBottom',
  'group',
  'unGroup',
  'switchCanClone',
  'switchRotateOriginPointVisibility',
  'rotateElement',
  'horizontalMirrorCommand',
  'verticalMirrorCommand',
  'deleteHyperlink',
  'showHyperlinkModal',
  'moveElement',
  'insertMediaForMindMap',
  'addMask',
  'removeMask',
  'playMedia',
  'pauseMedia',
  'seekingMedia',
  'activityCommand',
  'topicExpand',
  'topicSwitch',
  'updatePlayMode',
  'insertPicture',
  'insertTag',
] as const
export type CommandName = (typeof commandNames)[number]

// Each command has parameters and a result of its own.
/* oxlint-disable typescript/no-explicit-any */
export interface Command {
  execute(params?: any): any
}

/** Actions by name, for shortcuts, menus and hosts. A host may add names of its own. */
export interface ICommandService {
  /** Throws for a name without a command. */
  executeCommand(name: CommandName | (string & {}), params?: any): any
  registerCommand(registration: {
    commandName: string
    command: new (executor: any) => Command
    executor?: unknown
  }): void
  removeCommand(name: string): void
}
/* oxlint-enable typescript/no-explicit-any */
export const ICommandService: ServiceId<ICommandService> = Symbol('ICommandService')
