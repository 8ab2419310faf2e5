import hotkeys from 'hotkeys-js'
import { areShortcutsOn } from '../core/stage/addKeyBoardEvent'
import type { IDisposable } from '../kernel/base/Disposable'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { uuid } from '../kernel/utils/uuid'

const directions: Partial<Record<string, string>> = {
  ArrowLeft: 'LEFT',
  ArrowUp: 'UP',
  ArrowRight: 'RIGHT',
  ArrowDown: 'DOWN',
}

/** The arrows move what is selected. With nothing selected they turn the pages, as for all hosts. */
export function moveByArrows(): IDisposable {
  /** Of the steps of one arrow that is held down, which are undone together. */
  let series = ''
  const move = (event: KeyboardEvent) => {
    const direction = directions[event.key]
    const hasModifier = event.ctrlKey || event.metaKey || event.shiftKey || event.altKey
    if (!direction || hasModifier || !areShortcutsOn() || !hotkeys.filter(event)) return
    const { selectionService, historyService, commandService } = serviceAccessor
    if (selectionService.getSelectedElementIds().length === 0) return
    event.preventDefault()
    // The document listens for the keys that turn the pages.
    event.stopPropagation()
    if (!event.repeat) series = uuid()
    historyService.startRecord(series)
    try {
      void commandService.executeCommand('moveElement', { direction })
    } finally {
      historyService.endRecord()
    }
  }
  document.body.addEventListener('keydown', move)
  return { dispose: () => document.body.removeEventListener('keydown', move) }
}
