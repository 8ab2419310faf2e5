import { elementRecord } from '../../core/group/elementRecord'
import { ModelIdUtil } from '../../core/registry/ModelIdUtil'
import type { SlideModel } from '../../core/slide/SlideModel'
import type { StageModel } from '../../core/stage/StageModel'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import type { BoardRecord } from '../../kernel/ids/IStorageService'
import type { ElementModel } from '../../model/ElementModel'
import { blackElementTypes } from '../../save-info/blackElementTypes'

interface BuildOptions {
  /** As it looks before any animation has run: without what appears later, and without the animations. */
  needAnimation?: boolean
}

/** Makes records of the models again, for the file and for hosts. */
export function buildSlideSaveInfo(slideId: string, { needAnimation = false }: BuildOptions = {}): SaveRecord {
  const slide = modelOf<SlideModel>(slideId, 'Slide').data.toSaveInfo()
  return {
    ...slide,
    elements: buildElementSaveInfos(slide.elements, needAnimation),
    extensions: buildElementSaveInfos(slide.extensions, needAnimation),
  }
}

/** Replaces the model ids of the board's extensions by their records, in place. */
export function filterBoardExtensions(board: BoardRecord | SaveRecord) {
  board.extensions = buildElementSaveInfos(board.extensions as unknown as string[], false)
}

/** The board as its model has it: slides are listed by model id. */
export function buildBoardSaveInfo(): BoardRecord {
  const board = modelOf<StageModel>(ModelIdUtil.getStageId(), 'Stage').data.toSaveInfo() as BoardRecord
  filterBoardExtensions(board)
  return board
}

export function buildCoursewareSaveInfo(options: BuildOptions = {}) {
  const board = buildBoardSaveInfo()
  const slides = board.slides.map((slideId) => buildSlideSaveInfo(slideId, options))
  return {
    board: { ...board, slides: slides.map(({ id }) => id!) },
    slides,
    sketchpads: orvuDepsContainer.get(ISketchpadService).extractAllSketchpadModelData(),
  }
}

function buildElementSaveInfos(ids: readonly string[] = [], needAnimation: boolean): SaveRecord[] {
  const groupService = orvuDepsContainer.get(IGroupService)
  return ids.flatMap((id): SaveRecord[] => {
    // Members belong to the group, whatever they are.
    if (!needAnimation || groupService.isGroup(id))
      return [elementRecord(id)].filter(({ _type }) => !blackElementTypes.includes(_type!))
    const model = modelOf(id)
    if (blackElementTypes.includes(model.data.get('_type')) || !isShownAtFirst(model)) return []
    return recordWithoutAnimations(model)
  })
}

function isShownAtFirst(model: ElementModel): boolean {
  const { hasInitElementShow, isElementShow } = model.data.getSome(['hasInitElementShow', 'isElementShow'])
  if (hasInitElementShow !== false) return isElementShow !== false
  return orvuDepsContainer.get(IAnimationService).getElementInitialVisibility(model)
}

function recordWithoutAnimations({ data }: ElementModel): SaveRecord[] {
  try {
    return [{ ...data.toSaveInfo(), animations: [] }]
  } catch {
    // A picture of the courseware may lack an element; the file itself is never made this way.
    return []
  }
}

function modelOf<Model = ElementModel>(id: string, type?: string): Model {
  const model = orvuDepsContainer.get(IModelService).getModelSync(id, type)
  if (!model) throw new Error(`The content of ${id} can't be read, so it isn't saved without it.`)
  return model as unknown as Model
}
