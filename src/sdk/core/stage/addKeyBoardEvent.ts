import hotkeys from 'hotkeys-js'
import type { IDisposable } from '../../kernel/base/Disposable'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'
import { ModelIdUtil } from '../registry/ModelIdUtil'
import type { StageModel } from './StageModel'

export interface KeyBoardBinding {
  /** Such as "enter" or "ctrl+shift+z". */
  key: string | string[]
  eventHandler(event: KeyboardEvent): void
  /** Listens here alone; without it, to the whole page. */
  dom?: HTMLElement
  preventDefault?: boolean
}

/** Off while a tool, such as the timer, fills the stage. */
export function areShortcutsOn(): boolean {
  const stage = orvuDepsContainer.get(IModelService).getModelSync<StageModel>(ModelIdUtil.getStageId(), 'Stage')
  return stage?.data.get('enableShortcuts') ?? false
}

/**
 * Binds a shortcut. While the stage's shortcuts are off, as they are below a tool window, it does nothing, and neither
 * does the browser: an arrow would scroll the page below the tool.
 */
export function addKeyBoardEvent({ key, eventHandler, dom, preventDefault = true }: KeyBoardBinding): IDisposable {
  const keys = [key].flat().join(',')
  const onKey = (event: KeyboardEvent) => {
    if (preventDefault) event.preventDefault()
    if (areShortcutsOn()) eventHandler(event)
  }
  hotkeys(keys, { element: dom ?? document }, onKey)
  // Named, or others would lose their handlers of the same key.
  return { dispose: () => hotkeys.unbind(keys, onKey) }
}
