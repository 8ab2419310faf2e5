import { useEffect } from 'react'
import { addKeyBoardEvent } from '../core/stage/addKeyBoardEvent'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { useService } from '../kernel/di/useService'
import { IDrawLayerService } from '../kernel/ids/IDrawLayerService'
import type { RunningPlay } from '../startup/initOrvuPlay'
import { host } from './host'
import { slideTools } from './slideTools'

/** Escape closes a list or a colour picker, and leaves what they are for selected. */
const isListOpen = () =>
  [...document.querySelectorAll('.ant-popover, .ant-dropdown, .ant-select-dropdown')].some((list) =>
    list.checkVisibility({ visibilityProperty: true }),
  )

/** The keys of this host, beside those that the player has. */
export function useEditKeys(play: RunningPlay) {
  const drawLayer = useService(IDrawLayerService)
  useEffect(() => {
    const { selectionService, elementService } = serviceAccessor
    const { Group } = host().editor.element
    const keys: Record<string, () => void> = {
      'ctrl+g,cmd+g': () => Group.canGroup() && Group.group(),
      'ctrl+shift+g,cmd+shift+g': () => Group.canUnGroup() && Group.unGroup(),
      'ctrl+d,cmd+d'() {
        const elements = selectionService.getSelectedElements()
        if (elements.length > 0) void elementService.cloneElements(elements)
        else slideTools(play).duplicate()
      },
      esc: () => drawLayer.hasDrawLayer() || isListOpen() || selectionService.clearActiveElements(),
    }
    const bindings = Object.entries(keys).map(([key, eventHandler]) =>
      addKeyBoardEvent({ key: key.split(','), eventHandler, preventDefault: key !== 'esc' }),
    )
    return () => bindings.forEach((binding) => binding.dispose())
  }, [play, drawLayer])
}
