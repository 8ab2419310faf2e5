import { sortBy } from 'lodash-es'
import { useEffect, useLayoutEffect, useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { IEventService } from '../../kernel/ids/IEventService'
import { IStageToolService, StageToolPlatform, type StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { MoreMenuPanel } from './MoreMenuPanel'
import { SlotSelection } from './SlotSelection'
import { StageToolButton } from './StageToolButton'
import { useStageTool } from './StageToolContext'
import { StageToolItem } from './StageToolItem'
import { StageToolPopup } from './StageToolPopup'

const DEFAULT_SLOT_ITEM_PRIORITY = 999

interface StageToolSlotItemsProps {
  slotItems: readonly StageToolSlotItem[]
  defaultSlotItemId?: string
}

/** The tools of one slot. */
export function StageToolSlotItems({ slotItems, defaultSlotItemId = '' }: StageToolSlotItemsProps) {
  const { platform } = useStageTool()
  const { activeId, selection } = useSlotSelection(slotItems, defaultSlotItemId)
  const shownItems = sortBy(
    slotItems.filter(({ show }) => show !== false),
    ({ priority }) => priority || DEFAULT_SLOT_ITEM_PRIORITY,
  )
  const ItemView = platform === StageToolPlatform.pc ? StageToolButton : StageToolItem

  return (
    <>
      {shownItems.map((item) => {
        const { id, icon, title, beforeClick, customComponent } = item
        const isActive = id !== undefined && id === activeId
        const view = (
          <ItemView
            key={id}
            {...{ id, icon, title, beforeClick, customComponent, isActive }}
            onClick={(key) => selection.select(key)}
          />
        )
        const content = popupOf(item)
        if (!content) return view
        return (
          <StageToolPopup
            key={id}
            beforeClick={beforeClick}
            content={content}
            // Asked after the click has changed which tool is active.
            onPopupVisibleBeforeChange={(isVisible) =>
              item.onPopupVisibleBeforeChange?.(isVisible, selection.activeId === id) ?? true
            }
          >
            {view}
          </StageToolPopup>
        )
      })}
    </>
  )
}

function popupOf({ id = '', popupContent, childrenItems }: StageToolSlotItem): StageToolSlotItem['popupContent'] {
  if (popupContent) return popupContent
  if (!childrenItems) return undefined
  return ({ setVisibility }) => (
    <MoreMenuPanel childrenItems={Object.values(childrenItems)} parentId={id} setVisibility={setVisibility} />
  )
}

function useSlotSelection(slotItems: readonly StageToolSlotItem[], defaultId: string) {
  const stageToolService = useService(IStageToolService)
  const eventService = useService(IEventService)
  const [activeId, setActiveId] = useState(() => stageToolService.getActiveKey())
  const [selection] = useState(
    () => new SlotSelection({ stageToolService, eventService, defaultId, onChange: setActiveId }),
  )
  useLayoutEffect(() => {
    selection.setItems(slotItems)
  }, [selection, slotItems])

  useEffect(() => {
    selection.activateDefault()
    const selectFromBus = (key: string) => selection.select(key, true)
    eventService.on('stageTool.set', selectFromBus)
    const setTool = stageToolService.onSetToolEvent((key) => selection.handleSetTool(key))
    return () => {
      eventService.off('stageTool.set', selectFromBus)
      setTool.dispose()
    }
  }, [selection, eventService, stageToolService])
  return { activeId, selection }
}
