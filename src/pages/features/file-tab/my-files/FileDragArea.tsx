import {
  DndContext,
  type DragEndEvent,
  DragOverlay,
  type Modifier,
  PointerSensor,
  pointerWithin,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import { type PointerEvent, type ReactNode, useState } from 'react'
import { createPortal } from 'react-dom'
import { useMyFileActions } from '@pages/features/cloud-files'
import type { CloudFileItem } from '@pages/files'
import { FileNameLabel } from '@pages/ui-kit'
import styles from './MyFileTable.module.css'

/** Buttons and fields in a row keep their clicks, however unsteady the hand. */
class RowSensor extends PointerSensor {
  static activators = [
    {
      eventName: 'onPointerDown' as const,
      handler: ({ nativeEvent: { isPrimary, button, target } }: PointerEvent) =>
        isPrimary && button === 0 && !(target as Element).closest('button, input, label'),
    },
  ]
}

/** The copy hangs right below the pointer, not where the row began. */
const besidePointer: Modifier = ({ activatorEvent, activeNodeRect, transform }) => {
  if (!activatorEvent || !activeNodeRect) return transform
  const { clientX, clientY } = activatorEvent as globalThis.PointerEvent
  return {
    ...transform,
    x: transform.x + clientX - activeNodeRect.left + 32,
    y: transform.y + clientY - activeNodeRect.top + 16,
  }
}

/** Rows in here are moved by dropping them on a folder. */
export function FileDragArea({ children }: { children: ReactNode }) {
  const { moveFile } = useMyFileActions()
  const sensors = useSensors(useSensor(RowSensor, { activationConstraint: { distance: 1 } }))
  const [dragged, setDragged] = useState<CloudFileItem>()

  function drop({ active, over }: DragEndEvent) {
    setDragged(undefined)
    if (over && over.id !== active.id) void moveFile([active.data.current as CloudFileItem], String(over.id))
  }
  return (
    <DndContext
      sensors={sensors}
      collisionDetection={pointerWithin}
      onDragStart={({ active }) => setDragged(active.data.current as CloudFileItem)}
      onDragCancel={() => setDragged(undefined)}
      onDragEnd={drop}
    >
      {children}
      {createPortal(
        <DragOverlay modifiers={[besidePointer]} dropAnimation={null} className={styles.overlay}>
          {dragged && (
            <div className={styles.copy}>
              <FileNameLabel name={dragged.name} extIcon={dragged.ext} />
            </div>
          )}
        </DragOverlay>,
        document.body,
      )}
    </DndContext>
  )
}
