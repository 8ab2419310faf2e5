import { inject, injectable } from '../../kernel/di/container'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IClipboardProvider } from '../../kernel/ids/IClipboardProvider'
import type { Command, CommandName, ICommandService } from '../../kernel/ids/ICommandService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import {
  CopyElementsCommand,
  CopyTextCommand,
  CutElementsCommand,
  CutTextCommand,
  PasteElementsCommand,
} from './builtin/clipboardCommands'
import { RedoCommand, UndoCommand } from './builtin/historyCommands'
import { MediaCommand } from './builtin/MediaCommand'
import { TopicExpandCommand, TopicSwitchCommand } from './builtin/mindMapCommands'
import { NextSlideCommand, NextStepCommand, PrevSlideCommand, PrevStepCommand } from './builtin/pageCommands'
import { InsertPictureCommand, InsertTagCommand } from './builtin/pictureCommands'
import {
  AddMaskCommand,
  DeleteHyperlinkCommand,
  HorizontalMirrorCommand,
  MoveElementCommand,
  RemoveMaskCommand,
  RotateElementCommand,
  ShowHyperlinkModalCommand,
  SwitchCanCloneCommand,
  SwitchRotateOriginPointVisibilityCommand,
  VerticalMirrorCommand,
} from './builtin/selectionCommands'
import {
  DeleteElementsCommand,
  ElementToBottomCommand,
  ElementToTopCommand,
  GroupCommand,
  SelectAllCommand,
  SetLockCommand,
  UnGroupCommand,
} from './builtin/slideCommands'
import { UpdatePlayModeCommand } from './builtin/UpdatePlayModeCommand'

type CommandClass<Executor> = new (executor: Executor) => Command

@injectable()
export class CommandService implements ICommandService {
  private commands = new Map<string, Command>()

  constructor(
    @inject(IHistoryService) historyService: IHistoryService,
    @inject(IStageService) stageService: IStageService,
    @inject(ISelectionService) selectionService: ISelectionService,
    @inject(IClipboardProvider) clipboardProvider: IClipboardProvider,
    @inject(ISlideService) slideService: ISlideService,
    // Part of what the service is made with, though no command needs it itself.
    @inject(IAnimationService) _animationService: IAnimationService,
    @inject(IElementService) elementService: IElementService,
    @inject(IGroupService) groupService: IGroupService,
  ) {
    this.add(historyService, { redo: RedoCommand, undo: UndoCommand })
    this.add(stageService, {
      nextPage: NextStepCommand,
      prevPage: PrevStepCommand,
      nextPagePure: NextSlideCommand,
      prevPagePure: PrevSlideCommand,
    })
    this.add(selectionService, { selectAll: SelectAllCommand })
    this.add(clipboardProvider, {
      copyElements: CopyElementsCommand,
      copyText: CopyTextCommand,
      cutElements: CutElementsCommand,
      cutText: CutTextCommand,
      pasteElements: PasteElementsCommand,
    })
    this.add(slideService, {
      deleteElements: DeleteElementsCommand,
      elementToTop: ElementToTopCommand,
      elementToBottom: ElementToBottomCommand,
    })
    this.add(elementService, { setLock: SetLockCommand })
    this.add(groupService, { group: GroupCommand, unGroup: UnGroupCommand })
    this.add(undefined, {
      switchCanClone: SwitchCanCloneCommand,
      switchRotateOriginPointVisibility: SwitchRotateOriginPointVisibilityCommand,
      rotateElement: RotateElementCommand,
      horizontalMirrorCommand: HorizontalMirrorCommand,
      verticalMirrorCommand: VerticalMirrorCommand,
      deleteHyperlink: DeleteHyperlinkCommand,
      showHyperlinkModal: ShowHyperlinkModalCommand,
      moveElement: MoveElementCommand,
      addMask: AddMaskCommand,
      removeMask: RemoveMaskCommand,
      playMedia: MediaCommand,
      pauseMedia: MediaCommand,
      seekingMedia: MediaCommand,
      activityCommand: MediaCommand,
      topicExpand: TopicExpandCommand,
      topicSwitch: TopicSwitchCommand,
      updatePlayMode: UpdatePlayModeCommand,
      insertPicture: InsertPictureCommand,
      insertTag: InsertTagCommand,
    })
  }

  private add<Executor>(executor: Executor, commands: Partial<Record<CommandName, CommandClass<Executor>>>) {
    for (const [commandName, command] of Object.entries(commands))
      this.registerCommand({ commandName, command, executor })
  }

  executeCommand(name: string, params?: unknown) {
    const command = this.commands.get(name)
    if (!command) throw new Error(`There is no command "${name}". Register it first.`)
    return command.execute(params)
  }

  registerCommand<Executor>(registration: {
    commandName: string
    command: CommandClass<Executor>
    executor?: Executor
  }) {
    const { commandName, command: CommandType, executor } = registration
    this.commands.set(commandName, new CommandType(executor as Executor))
  }

  removeCommand(name: string) {
    this.commands.delete(name)
  }
}
