/*
 * Draws a table row that can be dragged and, if it is a folder, dropped on. The item arrives as an
 * extra prop from the table's `onRow` and goes to dnd-kit as the data of both sides, so the
 * handler of a drop can read what was moved and where to.
 */
import { useDraggable, useDroppable } from '@dnd-kit/core'
import type { HTMLAttributes } from 'react'
import { joinClasses } from '@pages/ui-kit'
import { type CloudFileItem, FileItemType } from '../../model'
import styles from './MyFileTable.module.css'

interface MyFileTableRowProps extends HTMLAttributes<HTMLTableRowElement> {
  /** Absent in the row that says that nothing passes the filter. */
  item?: CloudFileItem
}

/** Can be dragged; folders take other rows in. */
export function MyFileTableRow({ item, ...props }: MyFileTableRowProps) {
  // Hooks can't be called conditionally, so the row with an item is its own component.
  return item ? <FileRow {...props} item={item} /> : <tr {...props} />
}

function FileRow({ item, className, ...props }: MyFileTableRowProps & { item: CloudFileItem }) {
  // The listeners cover the whole row, so dragging rests while the name is edited.
  const drag = useDraggable({ id: item.uid, data: item, disabled: item.edit })
  const drop = useDroppable({ id: item.uid, data: item, disabled: item.type !== FileItemType.folder || item.isAdd })
  // A dragged folder may lie over itself, which must not mark it as a target.
  const takesIn = drop.isOver && !drag.isDragging
  return (
    <tr
      {...props}
      {...drag.listeners}
      ref={(row) => {
        drag.setNodeRef(row)
        drop.setNodeRef(row)
      }}
      className={joinClasses(className, drag.isDragging && styles.dragged, takesIn && styles.target)}
    />
  )
}
