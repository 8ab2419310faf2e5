import { inject, injectable } from '../../../kernel/di/container'
import type { IEditPictureService, SlideImageEntry } from '../../../kernel/ids/IEditPictureService'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { StagePlayMode } from '../../../kernel/ids/IStageToolService'
import type { ModelSlotHandle } from '../../../kernel/ids/slots'
import { uuid } from '../../../kernel/utils/uuid'
import { GridComponent } from './GridComponent'
import { TagComponent } from './TagComponent'

/** Replaces the slide's entry in its place, or adds one. */
function setEntry(entries: SlideImageEntry[], entry: SlideImageEntry) {
  const index = entries.findIndex(({ slideId }) => slideId === entry.slideId)
  if (index < 0) entries.push(entry)
  else entries[index] = entry
}

/** Remembers the tags and the ink of the shown pictures. */
@injectable()
export class EditPictureService implements IEditPictureService {
  private _tags: SlideImageEntry[] = []
  private _sketchpads: SlideImageEntry[] = []
  private _tagComponent?: ModelSlotHandle
  private _gridComponent?: ModelSlotHandle

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(IHistoryService) private historyService: IHistoryService,
  ) {}

  init(playMode: string) {
    this._tagComponent = this.stageService.addSlot(uuid(), {}, TagComponent)
    this.stageService.onSlideSwitch(({ curSlideId }) => this.updateCurrentTag(curSlideId))
    // A display that starts with one picture leads to the grid as well.
    this._gridComponent = this.stageService.addSlot(uuid(), { playMode }, GridComponent)
    if (playMode === StagePlayMode.gridPicture) this.undoEachSlideAlone()
  }

  /** Undo must not take back strokes on a picture that isn't seen. */
  private undoEachSlideAlone() {
    const stackIds = [this.historyService.createStack(true)]
    this.stageService.onSlideSwitch(() => {
      const index = this.stageService.getCurrSlideIndex()
      if (stackIds[index]) this.historyService.switchStack(stackIds[index])
      else stackIds[index] = this.historyService.createStack(true)
    })
  }

  getTags() {
    return this._tags
  }

  setTag(slideId: string, source: string) {
    setEntry(this._tags, { slideId, source })
    this._tagComponent?.update({ source })
  }

  getTag(id: string) {
    return this._tags.find(({ slideId }) => slideId === id)
  }

  setSketchpads(slideId: string, source: string) {
    const former = this._sketchpads.find((entry) => entry.slideId === slideId)
    // Each picture of the ink is drawn for this list alone.
    if (former) URL.revokeObjectURL(former.source)
    setEntry(this._sketchpads, { slideId, source })
  }

  getSketchpads() {
    return this._sketchpads
  }

  updateCurrentTag(slideId: string) {
    this._tagComponent?.update({ source: this.getTag(slideId)?.source ?? '' })
  }

  updatePlayMode(playMode: string) {
    this._gridComponent?.update({ playMode })
  }

  updateStatus(visible: boolean) {
    this._gridComponent?.update({ visible })
  }
}
