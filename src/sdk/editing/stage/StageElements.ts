/*
 * Finds, creates and fills the board extension whose elements show on every slide. The extension
 * isn't remembered in a field but looked up among the stage's extensions each time, so the answer
 * follows what the board holds at that moment. `add` makes the models first, then gets or creates
 * the extension and hands it their ids.
 */
import type { StageElementsExtensionModel } from '../../core/stage-elements/StageElementsExtensionComponent'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { IComponentService } from '../../kernel/ids/IComponentService'
import type { IModelService } from '../../kernel/ids/IModelService'
import type { IStageService } from '../../kernel/ids/IStageService'
import { createModels } from './createSlideModel'

const STAGE_ELEMENTS = 'StageElementsExtension'

/** The elements that show on every slide. An extension of the board holds them, made for the first one. */
export class StageElements {
  constructor(
    private stageService: IStageService,
    private models: IModelService,
    private components: IComponentService,
  ) {}

  get extension(): StageElementsExtensionModel | undefined {
    const extensions = this.stageService
      .getExtensionIds()
      .map((id) => this.models.getModelSync<StageElementsExtensionModel>(id))
    return extensions.find((extension) => extension?.data.get('_type') === STAGE_ELEMENTS)
  }

  get ids(): string[] {
    return this.extension?.ctrlElement.getElementIds() ?? []
  }

  add(elementData: SaveRecord[], select: boolean): string[] {
    const ids = createModels(this.models, elementData)
    const extension = this.extension ?? this.createExtension()
    extension.ctrlElement.addElementsByIds(ids)
    serviceAccessor.slideService.forceUpdate()
    // An empty list leaves the present selection as it is instead of clearing it.
    if (select && ids.length > 0) serviceAccessor.selectionService.setSelectedElementIds(ids)
    return ids
  }

  private createExtension(): StageElementsExtensionModel {
    const record = this.components.getComponentSync(STAGE_ELEMENTS)?.creator?.() as SaveRecord | undefined
    if (record) this.stageService.addExtensions([record])
    // Read back through the getter, which also confirms that the extension has reached the board.
    // A missing component or creator therefore ends in the error below as well.
    const { extension } = this
    if (!extension) throw new Error(`create stageElementsExtension fail, origin data: ${JSON.stringify(record)}`)
    return extension
  }
}
