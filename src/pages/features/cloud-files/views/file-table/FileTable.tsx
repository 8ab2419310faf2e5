import type { TableProps, TableRef } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { DataTable, fileTableStyles, joinClasses, useTableHeight } from '@pages/ui-kit'
import styles from './FileTable.module.css'

/** Parts of a pixel would add up to more than the width that there is, and bring a scroll bar. */
const inWholePixels = (width: number | string | undefined, tableWidth: number) =>
  typeof width === 'string' && width.endsWith('%') ? Math.floor((tableWidth * parseFloat(width)) / 100) : width

const headPx = 40

interface FileTableProps<Item> extends TableProps<Item> {
  /** The first row comes into sight when this becomes true. */
  showsFirst?: boolean
}

/** A table of files that takes the room left in its column. Its rows scroll. */
export function FileTable<Item extends object>({ columns, rowSelection, showsFirst, ...props }: FileTableProps<Item>) {
  const table = useRef<TableRef>(null)
  useEffect(() => {
    if (showsFirst) table.current?.scrollTo({ top: 0 })
  }, [showsFirst])
  const { tableHeight, container, setContainer, updateTableHeight } = useTableHeight()
  const [widthPx, setWidthPx] = useState(0)
  // The room also changes with what stands above, and is gone while another page is open.
  useEffect(() => {
    if (!container) return
    const observer = new ResizeObserver(() => {
      if (container.clientWidth === 0) return
      setWidthPx(container.clientWidth)
      updateTableHeight()
    })
    observer.observe(container)
    return () => observer.disconnect()
  }, [container, updateTableHeight])
  // Without a height the table would draw every row once, which takes seconds for a thousand.
  const bodyPx = Math.max(1, tableHeight === 'auto' ? (container?.clientHeight ?? 0) - headPx : tableHeight)
  return (
    <div ref={setContainer} className={joinClasses(fileTableStyles.fileTable, styles.table)}>
      <DataTable<Item>
        ref={table}
        // Only the rows in sight are drawn: a folder may hold thousands.
        virtual
        rowKey="uid"
        rowSelection={rowSelection && { columnWidth: 40, ...rowSelection }}
        pagination={false}
        showSorterTooltip={false}
        columns={columns?.map((column) => ({ ...column, width: inWholePixels(column.width, widthPx) }))}
        scroll={{ x: 1, y: bodyPx }}
        {...props}
      />
    </div>
  )
}
