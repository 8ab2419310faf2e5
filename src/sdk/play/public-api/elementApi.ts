/*
 * Gives hosts the element operations: locking, lookups, stacking order, resize and rotate events,
 * and text editing. The services are taken from the container once, when the API is created, and
 * the returned functions go on using them. Some calls pass straight through `forward`; the others
 * add a default, a check or a fallback around a service or the shared text editor manager.
 */
import { scrollEditingTextToCenter } from '../../editing/slide/scrollEditingTextToCenter'
import type { IDisposable } from '../../kernel/base/Disposable'
import type { Listener } from '../../kernel/base/Emitter'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IElementService } from '../../kernel/ids/IElementService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ElementModel } from '../../model/ElementModel'
import type { TextEditableChange } from '../../text-layer/textEditorEvents'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { forward } from './forward'

export function createElementApi() {
  const elementService = orvuDepsContainer.get(IElementService)
  const slideService = orvuDepsContainer.get(ISlideService)
  const stageService = orvuDepsContainer.get(IStageService)
  const logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.ORVU_PLAY)

  /** Hosts ask for elements that may be gone by now. */
  const listOrNone = <Item>(read: () => Item[]): Item[] => {
    try {
      return read()
    } catch (error) {
      // The error goes to the log, so to the host a failed lookup looks the same as an empty one.
      logger.error(error)
      return []
    }
  }

  return {
    ...forward(elementService, ['setIsLocked', 'setElementsIsLocked', 'onElementResize', 'onElementsFinishRotate']),
    getElementsByIds: (ids: string[]): ElementModel[] => listOrNone(() => elementService.getElementsByIds(ids)),
    getElementTypesByIds: (ids: string[]): string[] => listOrNone(() => elementService.getElementTypesByIds(ids)),

    // The default is read at each call, so it means the slide current at that moment, not at
    // creation.
    elementToTop(ids: string[], slideId = stageService.getCurrSlideId()) {
      slideService.elementToTop(ids, slideId)
    },

    onTextEditableChanged(listener: Listener<TextEditableChange>): IDisposable | undefined {
      // Hosts in plain JavaScript can pass anything, so the type is checked at run time too.
      if (typeof listener === 'function') return textEditorManager.onTextIsEditableChanged(listener)
      logger.error('请正确传入事件绑定的函数!')
      return undefined
    },

    /** Keeps the text in sight above an on-screen keyboard. */
    centerSlideEditableText() {
      const { activeElement } = document
      // `activeElement` may be null or an SVG element, hence the type test besides the editing
      // state.
      if (textEditorManager.isAnyTextEditing() && activeElement instanceof HTMLElement)
        scrollEditingTextToCenter(activeElement, stageService)
    },
  }
}
