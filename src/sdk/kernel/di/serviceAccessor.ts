import { ICommandService } from '../ids/ICommandService'
import { IConfigService } from '../ids/IConfigService'
import { IElementService } from '../ids/IElementService'
import { IGroupService } from '../ids/IGroupService'
import { IHistoryService } from '../ids/IHistoryService'
import { IHyperlinkService } from '../ids/IHyperlinkService'
import { IModelService } from '../ids/IModelService'
import { ISelectionService } from '../ids/ISelectionService'
import { ISlideService } from '../ids/ISlideService'
import { IStageService } from '../ids/IStageService'
import { orvuDepsContainer } from './container'

export { commandOrCtrlKey } from '../utils/commandOrCtrlKey'

/** The services that code outside of services needs most, asked for anew on every read. */
export const serviceAccessor = {
  get selectionService() {
    return orvuDepsContainer.get(ISelectionService)
  },
  get elementService() {
    return orvuDepsContainer.get(IElementService)
  },
  get modelService() {
    return orvuDepsContainer.get(IModelService)
  },
  get commandService() {
    return orvuDepsContainer.get(ICommandService)
  },
  get groupService() {
    return orvuDepsContainer.get(IGroupService)
  },
  get stageService() {
    return orvuDepsContainer.get(IStageService)
  },
  get hyperlinkService() {
    return orvuDepsContainer.get(IHyperlinkService)
  },
  get historyService() {
    return orvuDepsContainer.get(IHistoryService)
  },
  get slideService() {
    return orvuDepsContainer.get(ISlideService)
  },
  get configService() {
    return orvuDepsContainer.get(IConfigService)
  },
}
