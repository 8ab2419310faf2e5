import { DndContext } from '@dnd-kit/core'
import { throttle } from 'lodash-es'
import { forwardRef, type RefObject, useEffect, useImperativeHandle, useRef } from 'react'
import { isOverArea } from '@shared/isForArea'
import type { DeviceItem, DeviceScaleInfo, TeachingDevice } from '@pages/classroom'
import { DeviceItemManager, getDeviceItemUid, getScaleInfo } from '@pages/features/teaching/seating'
import { RangeSelectArea, type RangeSelectHandle } from '@pages/range-select'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { DragIntervalAnnotation } from '../drag/DragIntervalAnnotation'
import { ScreenWallDragStore } from '../drag/screenWallDragStore'
import { useWallDrag } from '../drag/useWallDrag'
import { WallDragOverlay } from '../drag/WallDragOverlay'
import { DeviceSelectionStore } from './deviceSelectionStore'
import styles from './ScreenWall.module.css'
import { SeatGroup } from './SeatGroup'
import { SeatTile } from './SeatTile'
import { canSelect, selectRange } from './selectionRules'
import { reachOf, useWallCanvas } from './useWallCanvas'
import { WallMenu } from './WallMenu'

export interface ScreenWallHandle {
  clearSelect(): void
}

/** The students' screens, as the teacher has arranged them. */
export const ScreenWall = forwardRef<ScreenWallHandle, { data: TeachingDevice[] }>(function ScreenWall({ data }, ref) {
  const scroller = useRef<HTMLDivElement>(null)
  const canvas = useRef<HTMLDivElement>(null)
  const selection = useRef<RangeSelectHandle>(null)
  const { items, category } = CrossTeachingStore((state) => ({
    items: state.deviceItems,
    category: state.deviceScaleCategory,
  }))
  const scale = getScaleInfo(category)
  const { size, area } = useWallCanvas(scroller, canvas, data, scale)
  const { isDragging, context } = useWallDrag(scroller, selection)
  useWheelZoom(scroller)
  useImperativeHandle(ref, () => ({ clearSelect: () => selection.current?.unSelectAll() }))

  return (
    <WallMenu className={styles.wall} selection={selection}>
      <DndContext {...context}>
        <div ref={scroller} className={styles.scroller}>
          <div ref={canvas} className={styles.canvas} style={isDragging ? size : area && reachOf(items, area, scale)}>
            {size && (
              <RangeSelectArea
                ref={selection}
                root={() => document.getElementById('ROOT')}
                container={() => canvas.current}
                selections={{
                  dataSource: data,
                  uniqueKey: getDeviceItemUid,
                  canSelect,
                  shiftSelectFn: selectRange,
                  onSelectChange: (devices) =>
                    DeviceSelectionStore.set({ selectedDeviceItemUids: devices.map(getDeviceItemUid) }),
                }}
                mouseRangeSelect={!isDragging}
                disabled={isDragging}
                clickSelect
                clickOtherUnSelectAll
                ctrlASelectAll
              />
            )}
            <Seats items={items} scale={scale} />
            <DragIntervalAnnotation scale={scale} />
          </div>
        </div>
        <WallDragOverlay scale={scale} />
      </DndContext>
    </WallMenu>
  )
})

function Seats({ items, scale }: { items: DeviceItem[]; scale: DeviceScaleInfo }) {
  const liftedUids = ScreenWallDragStore(({ dragActiveDeviceUid, dragOverlayRect }) =>
    dragActiveDeviceUid ? dragOverlayRect?.extra : undefined,
  )
  return items.map((item) => {
    const seat = { scale, isLifted: liftedUids?.includes(item.uid) }
    return item.type === 'group' ? (
      <SeatGroup key={item.uid} group={item} {...seat} />
    ) : (
      <SeatTile key={item.uid} tile={item} {...seat} />
    )
  })
}

const zoomPeriodMs = 200

/** Ctrl and the wheel zoom by one level at a time. */
function useWheelZoom(wall: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const zoom = throttle(
      ({ deltaY }: WheelEvent) => (deltaY < 0 ? DeviceItemManager.zoomIn() : DeviceItemManager.zoomOut()),
      zoomPeriodMs,
      { trailing: false },
    )
    const turn = (event: WheelEvent) => {
      if (!event.ctrlKey) return
      event.preventDefault() // The browser would enlarge the whole page.
      if (isOverArea(event, wall.current!)) zoom(event)
    }
    window.addEventListener('wheel', turn, { passive: false })
    return () => window.removeEventListener('wheel', turn)
  }, [wall])
}
