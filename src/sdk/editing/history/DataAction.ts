import { StateDevTool } from './StateDevTool'
import type { AtomPatch } from '../../model/patches'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import {
  DEFAULT_STACK_ID,
  type HistoryAction,
  type IDataAction,
  type StackChange,
  type UndoRedoResult,
} from '../../kernel/ids/IDataAction'
import { ILogService } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'
import { uuid } from '../../kernel/utils/uuid'
import { findModel } from './findModel'

type Stacks = Record<string, HistoryAction[]>

@injectable()
export class DataAction implements IDataAction {
  private undoStack: Stacks = { [DEFAULT_STACK_ID]: [] }
  private redoStack: Stacks = { [DEFAULT_STACK_ID]: [] }
  private stashedPatch: AtomPatch[] = []
  /** Of the open bracket; empty while none is open. */
  private actionId = ''
  private series?: string
  private forbidRecord = false
  /** Changes of the running preview. */
  private previewed?: AtomPatch[]
  private skipRecord = false
  private undoStackChange = new Emitter<StackChange>()
  private redoStackChange = new Emitter<StackChange>()
  private devTool = new StateDevTool()

  constructor(
    @inject(IModelService) private modelService: IModelService,
    @inject(ILogService) private logService: ILogService,
    // Part of what the service is made with, though it asks for nothing yet.
    @inject(IConfigService) _configService: IConfigService,
  ) {}

  createStack() {
    const id = uuid()
    this.undoStack[id] = []
    this.redoStack[id] = []
    return id
  }

  setSkipRecord(skip: boolean) {
    this.skipRecord = skip
  }

  setActionId(id: string) {
    this.actionId = id
  }

  stashPatch(patch: AtomPatch) {
    this.stashedPatch.push(patch)
  }

  getIsRecording() {
    return this.actionId !== ''
  }

  startRecord(series?: string) {
    if (this.skipRecord) return
    if (this.getIsRecording()) {
      const stars = '*'.repeat(21)
      this.logService.error(`${stars} 重复调用【startRecord】,请检查代码 ${stars}`)
      return
    }
    this.actionId = uuid()
    this.series = series
  }

  endRecord(stackId = DEFAULT_STACK_ID) {
    if (this.skipRecord) return
    if (!this.getIsRecording() || this.stashedPatch.length === 0) {
      this.logService.warn('No undo-able action.')
      this.cancelRecord()
      return
    }
    const stack = this.undoStack[stackId]
    if (!stack) {
      this.logService.warn('No stackId', this.undoStack, stackId)
      return
    }
    const action: HistoryAction = { id: this.actionId, atomPatches: this.stashedPatch }
    if (this.series) action.series = this.series
    stack.push(action)
    this.cancelRecord()
    this.redoStack[stackId] = []
    this.undoStackChange.fire({ action, stackId })
  }

  cancelRecord() {
    this.resetActionId()
    this.stashedPatch = []
  }

  forbidRecordAction() {
    this.forbidRecord = true
  }

  enableRecordAction() {
    this.forbidRecord = false
  }

  resetActionId() {
    this.actionId = ''
  }

  preview(change: () => void) {
    const previewed: AtomPatch[] = []
    this.previewed = previewed
    try {
      change()
    } finally {
      this.previewed = undefined
    }
    return () => {
      for (const { id, inversePatches } of previewed.toReversed())
        findModel(this.modelService, id)?.data.applyPatches(inversePatches)
    }
  }

  recordAction(patch: AtomPatch, getData: () => unknown) {
    if (this.previewed) {
      this.previewed.push(patch)
      return
    }
    if (patch.patches.length === 0 || this.forbidRecord || !this.getIsRecording()) return
    this.stashPatch(patch)
    this.devTool.sendPatch(patch, getData, { historyRecordId: this.actionId })
  }

  onUndoStackChange(listener: (change: StackChange) => void) {
    this.undoStackChange.event(listener)
  }

  onRedoStackChange(listener: (change: StackChange) => void) {
    this.redoStackChange.event(listener)
  }

  clear(stackId = DEFAULT_STACK_ID) {
    this.cancelRecord()
    this.undoStack[stackId] = []
    this.redoStack[stackId] = []
  }

  undo(stackId = DEFAULT_STACK_ID): UndoRedoResult | undefined {
    return this.runSeries(this.undoStack[stackId], () => this.undoStep(stackId))
  }

  redo(stackId = DEFAULT_STACK_ID): UndoRedoResult | undefined {
    return this.runSeries(this.redoStack[stackId], () => this.redoStep(stackId))
  }

  /** Tells of a series as of one step, which has the id of the last. */
  private runSeries(stack: HistoryAction[], run: () => UndoRedoResult | undefined): UndoRedoResult | undefined {
    let result = run()
    while (result?.action.series && stack.at(-1)?.series === result.action.series) {
      const { action, changeModelIds } = run()!
      const atomPatches = [...result.action.atomPatches, ...action.atomPatches]
      const ids = new Set([...result.changeModelIds, ...changeModelIds])
      result = { action: { ...action, atomPatches }, changeModelIds: [...ids] }
    }
    return result
  }

  private undoStep(stackId: string): UndoRedoResult | undefined {
    const action = this.undoStack[stackId].pop()
    if (!action) return undefined
    this.redoStack[stackId].push(action)

    const changeModelIds = this.apply(action.atomPatches.toReversed(), 'inversePatches')
    this.undoStackChange.fire({ action, stackId })
    this.redoStackChange.fire({ action, stackId })
    return { action, changeModelIds }
  }

  private redoStep(stackId: string): UndoRedoResult | undefined {
    const action = this.redoStack[stackId].pop()
    if (!action) return undefined
    this.undoStack[stackId].push(action)

    const changeModelIds = this.apply(action.atomPatches, 'patches')
    this.redoStackChange.fire({ action, stackId })
    this.undoStackChange.fire({ action, stackId })
    return { action, changeModelIds }
  }

  getUndoStackLength(stackId = DEFAULT_STACK_ID) {
    return this.undoStack[stackId].length
  }

  getRedoStackLength(stackId = DEFAULT_STACK_ID) {
    return this.redoStack[stackId].length
  }

  getExistStackIds() {
    return Object.keys(this.undoStack)
  }

  /** Gives the ids of the models that were there to be changed. */
  private apply(atomPatches: AtomPatch[], side: 'patches' | 'inversePatches'): string[] {
    const changed = new Set<string>()
    for (const atomPatch of atomPatches) {
      const data = findModel(this.modelService, atomPatch.id)?.data
      if (!data) continue
      data.applyPatches(atomPatch[side])
      changed.add(atomPatch.id)
      const getData = () => data.getData()
      if (side === 'patches') this.devTool.redoPatch(atomPatch, getData)
      else this.devTool.undoPatch(atomPatch, getData)
    }
    return [...changed]
  }
}
