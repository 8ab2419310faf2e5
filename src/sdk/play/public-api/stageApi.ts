/*
 * Gives hosts the operations on the stage as a whole: its slides and their order, its size, the
 * play mode, animation data, sound and the picture viewer. Most calls are forwarded to the stage
 * service, a few to the services for tools, storage and animations. Deleting slides is wrapped
 * here, so that an error thrown on the way ends in the log and not in the host's code.
 */
import { recordStep } from '../../editing/history/recordStep'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService, type NewSlideOptions } from '../../kernel/ids/IStageService'
import { IStageToolService } from '../../kernel/ids/IStageToolService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import { audioHackManager } from '../../kernel/media/audioHackManager'
import { forward } from './forward'
import { showPictures, type PictureToShow } from './showPictures'

export function createStageApi() {
  const stageService = orvuDepsContainer.get(IStageService)
  const components = orvuDepsContainer.get(IComponentService)
  const slideService = orvuDepsContainer.get(ISlideService)
  const animationService = orvuDepsContainer.get(IAnimationService)
  const stageToolService = orvuDepsContainer.get(IStageToolService)
  const storageService = orvuDepsContainer.get(IStorageService)
  const logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.ORVU_PLAY)

  // Catches what the action throws while it runs; a promise that rejects later would pass it by.
  // The message tells in the log which operation failed.
  const guard = (message: string, action: () => void) => {
    try {
      action()
    } catch (error) {
      logger.error(message, error)
    }
  }

  return {
    ...forward(stageService, [
      'getSlideIds',
      'jumpSlide',
      'jumpSlideById',
      'addSlide',
      'getSize',
      'resize',
      'setSlideSize',
      'getSlideSize',
      'addStageElements',
      'getStageElements',
      'getSlideSaveInfoIdById',
      'getSlideIdBySaveInfoId',
      'onSlideSwitch',
      'getCurrSlideId',
      'getCurrSlideIndex',
      'onUpdateSelectedPage',
      'resizeImmediately',
      'deleteStageElementsById',
      'updateCenterSlideAttribute',
    ]),
    ...forward(stageToolService, ['updateStageToolConfig', 'getPlayMode']),
    onStageMount: stageService.registerStageMount,
    adjustSlide: (slideIds: string[]) => stageService.adjustSlideOrder(slideIds),
    // An index outside of the list gives undefined.
    getSlideIdByIndex: (index: number): string | undefined => stageService.getSlideIds()[index],
    getSlideHashById: (slideId: string) => storageService.getSlideHashById(slideId),
    getAnimationData: () => animationService.getAnimationData(),
    setSilentMode: () => audioHackManager.setSilentMode(),
    // The services resolved above are handed over, so the viewer works on the same stage as this
    // API.
    initEditPicture: (pictures: PictureToShow[]) => showPictures(pictures, { stageService, slideService, components }),

    deleteSlides(slideIds: string[]) {
      guard('DeleteSlide error:', () => stageService.deleteSlides(slideIds))
    },

    /** Goes on to the slide after the next one unless told otherwise. */
    delSlidesAndGoto({
      delSlideIds = [stageService.getCurrSlideId()],
      gotoSlideIndex = stageService.getCurrSlideIndex() + 1,
    }: { delSlideIds?: string[]; gotoSlideIndex?: number } = {}) {
      // The target index was fixed before the deletion but is looked up in the slides that are
      // left. On B of A, B, C, D, E it is 1 + 1 = 2; without B, index 2 is D. On the last of three
      // slides it is 3, which is cut to 1, the last of the two that remain.
      const deleteAndGo = () => {
        stageService.deleteSlides(delSlideIds)
        const left = stageService.getSlideIds()
        stageService.jumpSlideById(left[Math.min(gotoSlideIndex, left.length - 1)])
      }
      // Deletion and jump go to `recordStep` as one action, not as two. The guard stands outside
      // of it, so errors from the recording are logged as well.
      guard('DelSlideAndGoto error:', () => recordStep(deleteAndGo))
    },

    async addSlideAndGoto(options?: NewSlideOptions) {
      void stageService.addSlideAndGoto(options)
    },
  }
}
