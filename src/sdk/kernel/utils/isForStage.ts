import { isCovered, isForArea, isOverArea } from '@shared/isForArea'
import { orvuDepsContainer } from '../di/container'
import { IConfigService } from '../ids/IConfigService'

/** Where the rich-text engine takes the keys from. It may hold the focus while its element is only selected. */
const isFieldOfText = (field: Element) => field.matches('[id^="text-input-"]')

/** A player may stand in a dialog of its host. Before there is a stage, the page stands for it. */
function stageBox(): Element {
  const { stageContainerId = 'StageWrap' } =
    orvuDepsContainer.get(IConfigService).getUserInterface().kernel?.stage ?? {}
  return document.getElementById(stageContainerId) ?? document.body
}

/**
 * Whether a key, a cut, a copy or a paste is meant for the stage and its elements: not for a text field of the page,
 * nor for a dialog above the stage. Ask before anything is prevented.
 */
export function isForStage(event: Event): boolean {
  return isForArea(event, stageBox(), isFieldOfText)
}

/** Whether the pointer is over the stage, and not over the page around it. */
export const isOnStage = (event: Event): boolean => isOverArea(event, stageBox())

/** For keys that work from any field, such as Escape. */
export function isStageCovered(): boolean {
  return isCovered(stageBox())
}
