/*
 * Gives hosts the events and settings of the stage tools, forwarded to the service that holds
 * them. Showing and hiding the whole bar has a call of its own, which changes just the `show`
 * entry of the configuration.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { IStageToolService } from '../../kernel/ids/IStageToolService'
import { forward } from './forward'

export function createStageToolApi() {
  const stageToolService = orvuDepsContainer.get(IStageToolService)
  return {
    ...forward(stageToolService, [
      'onShapeSelectorClick',
      'onSetFullScreenEvent',
      'onChangeToolEvent',
      'onStageToolThemeConfigUpdate',
      'onSubjectsToolsClick',
      'setStageToolSlotsVisibility',
      'setFullScreen',
      'updateStageToolConfig',
      'setSlotItemVisibility',
      'mergeSlotItems',
      'setTool',
    ]),
    /** Anything but a boolean changes nothing. */
    setStageToolVisibility(show: boolean) {
      // A missing argument or a string such as 'false' is ignored and not read as true or false.
      if (typeof show === 'boolean') stageToolService.updateStageToolConfig({ show })
    },
  }
}
