/*
 * Ties the drag-and-drop library to the seating. The start picks the items and notes the scroll
 * position, moves write the offset and target to the drag store, and the end has `dropItems` work
 * out the new seating and stores it. The handlers share a ref for the running drag and two
 * variables for the snapping and the target; an empty ref makes moves and the end do nothing.
 */
import {
  type AutoScrollOptions,
  type Collision,
  type CollisionDetection,
  type DragEndEvent,
  type DragMoveEvent,
  type DragStartEvent,
  type Modifier,
  PointerSensor,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import { type RefObject, useMemo, useRef, useState } from 'react'
import { MervikClient } from '@pages/channels'
import type { DeviceItem, Point } from '@pages/classroom'
import { tileCollisionDetection } from '@pages/features/shared'
import { DeviceItemManager, findItemByUid, getBoundingRect, getSelectedItems } from '@pages/features/teaching/seating'
import { type RangeSelectHandle, RangeSelectStore } from '@pages/range-select'
import { DeviceSelectionStore } from '../screen-wall/deviceSelectionStore'
import { DragSnapping } from './dragSnapping'
import { dropItems } from './dropItems'
import { ScreenWallDragStore } from './screenWallDragStore'
import { collectSnapCandidates } from './snapCandidates'

// Made anew with each drawing, they would draw every tile anew.
const sensorOptions = { activationConstraint: { distance: 1 } }
const autoScroll: AutoScrollOptions = { layoutShiftCompensation: false }

/**
 * As the library gets no collisions, `over` in its events stays null; the target is in
 * `targetUid`.
 */
const noCollisions: Collision[] = []

/**
 * Asked at the start, with each move and at the end, since the seating may be locked while a drag
 * is under way.
 */
const canDrag = () => DeviceItemManager.isInit() && !DeviceItemManager.isLock()
const scrollOf = (element: Element | null): Point => ({ x: element?.scrollLeft ?? 0, y: element?.scrollTop ?? 0 })

/** Drags the selected tiles, or one group, over the wall. Gives what the drag-and-drop context needs. */
export function useWallDrag(scroller: RefObject<HTMLElement | null>, selection: RefObject<RangeSelectHandle | null>) {
  const sensors = useSensors(useSensor(PointerSensor, sensorOptions))
  const [isDragging, setDragging] = useState(false)
  const drag = useRef<{ items: DeviceItem[]; startScroll: Point; lastScroll: Point }>(undefined)

  // The handlers have to stay the same from one drawing to the next, and the two variables below
  // live only as long as they do.
  const handlers = useMemo(() => {
    let snapping = new DragSnapping()
    let targetUid: string | null = null

    // The library would draw every tile anew whenever the target changes, so it isn't told of any.
    const collisionDetection: CollisionDetection = (where) => {
      const [target] = tileCollisionDetection(where)
      targetUid = target ? String(target.id) : null
      return noCollisions
    }

    function onDragStart({ active }: DragStartEvent) {
      // The old one remembers along which axes the last drag moved, and would cling along them at
      // once.
      snapping = new DragSnapping()
      const uid = String(active.id)
      const chart = DeviceItemManager.getAllDeviceItems()
      const grabbed = findItemByUid(chart, uid)
      // Leaves `drag.current` empty, which turns the rest of this drag into nothing.
      if (!canDrag() || !grabbed) return

      const { isSelectDeviceItem, selectedDeviceItemUids } = DeviceSelectionStore.get()
      // A tile from the selection takes the whole selection along, any other tile becomes the only
      // one selected, and a group goes alone.
      const isWithSelection = grabbed.type === 'normal' && isSelectDeviceItem(uid)
      if (grabbed.type === 'normal' && !isWithSelection) selection.current?.selectOnlyOne(uid)
      const items = isWithSelection ? getSelectedItems(chart, selectedDeviceItemUids) : [grabbed]

      const startScroll = scrollOf(scroller.current)
      drag.current = { items, startScroll, lastScroll: startScroll }
      RangeSelectStore.get().clear()
      setDragging(true)
      const extra = items.map((item) => item.uid)
      // The box is set before the first move because `cling` needs it to work out edges.
      ScreenWallDragStore.set({ dragStatus: 'pending', dragOverlayRect: { ...getBoundingRect(items), extra } })
    }

    function onDragMove({ active, delta }: DragMoveEvent) {
      if (!canDrag() || !drag.current) return
      const { startScroll } = drag.current
      const scroll = scrollOf(scroller.current)
      // Kept so that the end can return the wall to this position after the seating has changed.
      drag.current.lastScroll = scroll
      const { itemScaleX, itemScaleY } = DeviceItemManager.getCurrentScaleInfo()
      // A delta of 150 at a scale of 2 is stored as 75. The first move also turns `pending` into
      // `start`, and with it come the copies, the insertion bar and the guide lines.
      ScreenWallDragStore.set({
        dragDelata: { x: delta.x / itemScaleX, y: delta.y / itemScaleY },
        dragOverUid: targetUid,
        canvasContainerScrollOffset: { x: scroll.x - startScroll.x, y: scroll.y - startScroll.y },
        ...(ScreenWallDragStore.get().dragStatus === 'pending' && {
          dragStatus: 'start',
          dragActiveDeviceUid: String(active.id),
        }),
      })
    }

    async function onDragEnd({ active }: Pick<DragEndEvent, 'active'>) {
      const ended = drag.current
      // Emptied before the wait for the teacher, so that no late move writes to the store.
      drag.current = undefined
      if (!ended) return
      const { dragDelata: offset, updateDragStatus, initDrag } = ScreenWallDragStore.get()
      const chart = DeviceItemManager.getAllDeviceItems()
      const [grabbed, target] = [String(active.id), targetUid].map((uid) => findItemByUid(chart, uid))
      // Bars and guide lines show only during `start`, so they vanish while the change is being
      // decided.
      updateDragStatus('end')
      try {
        if (canDrag() && grabbed) {
          const items = await dropItems(DeviceItemManager, { dragged: ended.items, grabbed, target, offset })
          DeviceItemManager.setDeviceItems(items)
          void MervikClient.push('por_device')
        }
      } catch {
        // The teacher declined, so everything stays where it was.
      }
      // Runs after a refusal too, so the drag state is cleared in either case.
      setTimeout(() => {
        initDrag()
        setDragging(false)
        scroller.current?.scrollTo(ended.lastScroll.x, ended.lastScroll.y)
      })
    }

    const cling: Modifier = ({ transform, draggingNodeRect }) => {
      const { dragOverlayRect: box, canvasContainerScrollOffset: scrolled } = ScreenWallDragStore.get()
      // `initDrag` leaves the last box in the store, so only the ref tells whether a drag is
      // running.
      if (!draggingNodeRect || !box || !drag.current) return transform
      return snapping.snap(transform, {
        box,
        scrolled,
        scale: DeviceItemManager.getCurrentScaleInfo(),
        // The dragged items are still in the chart at their old places and must not attract
        // themselves.
        candidates: (dragged) => collectSnapCandidates(DeviceItemManager.getAllDeviceItems(), box.extra, dragged),
      })
    }

    return {
      onDragStart,
      onDragMove,
      onDragEnd: (event: DragEndEvent) => void onDragEnd(event),
      // Escape puts everything back.
      onDragCancel: () => {
        // The chart isn't touched during a drag, so clearing the drag state is enough.
        drag.current = undefined
        ScreenWallDragStore.get().initDrag()
        setDragging(false)
      },
      modifiers: [cling],
      collisionDetection,
    }
  }, [scroller, selection])

  return { isDragging, context: { sensors, autoScroll, ...handlers } }
}
