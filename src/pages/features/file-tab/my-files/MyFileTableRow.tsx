/*
 * Draws one table row that is a drag source and, if it holds a finished folder, a drop target as
 * well. Both roles use the item's uid as id and the item itself as data. A row without an item
 * skips the drag hooks and becomes a bare tr.
 */
import { useDraggable, useDroppable } from '@dnd-kit/core'
import { type ForwardedRef, forwardRef, type HTMLAttributes, useCallback, useImperativeHandle, useRef } from 'react'
import { type CloudFileItem, FileItemType } from '@pages/files'
import { joinClasses } from '@pages/ui-kit'
import styles from './MyFileTable.module.css'

interface MyFileTableRowProps extends HTMLAttributes<HTMLElement> {
  /** Absent in the row that says that nothing passes the filter. */
  item?: CloudFileItem
}

/** Can be dragged; folders take other rows in. */
export const MyFileTableRow = forwardRef<HTMLDivElement, MyFileTableRowProps>(function MyFileTableRow(props, ref) {
  const { item, ...row } = props
  return item ? <FileRow {...row} item={item} tableRef={ref} /> : <tr {...row} />
})

interface FileRowProps extends MyFileTableRowProps {
  item: CloudFileItem
  /** The table measures its rows. */
  tableRef: ForwardedRef<HTMLDivElement>
}

function FileRow({ item, tableRef, className, ...props }: FileRowProps) {
  const { setNodeRef: setDragged, ...drag } = useDraggable({ id: item.uid, data: item, disabled: item.edit })
  // A folder row with isAdd set takes nothing in, and neither does a plain file.
  const isFolder = item.type === FileItemType.folder && !item.isAdd
  const { setNodeRef: setTarget, ...drop } = useDroppable({ id: item.uid, data: item, disabled: !isFolder })
  // A dragged folder can lie over its own row, which shares its uid, so it isn't marked as a
  // target then.
  const takesIn = drop.isOver && !drag.isDragging

  const row = useRef<HTMLDivElement | null>(null)
  // Memoised because React calls a changed ref callback with null and then with the element again,
  // which would unhook the row from dragging between renders.
  const setRow = useCallback(
    (element: HTMLDivElement | null) => {
      row.current = element
      setDragged(element)
      setTarget(element)
    },
    [setDragged, setTarget],
  )
  useImperativeHandle(tableRef, () => row.current!)
  return (
    <div
      {...props}
      {...drag.listeners}
      ref={setRow}
      className={joinClasses(className, drag.isDragging && styles.dragged, takesIn && styles.target)}
    />
  )
}
