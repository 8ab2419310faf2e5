import type { TableProps } from 'antd'
import { useEffect } from 'react'
import { DataTable, fileTableStyles, joinClasses, useTableHeight } from '@pages/ui-kit'
import styles from './FileTable.module.css'

/** A table of files that takes the room left in its column. Its rows scroll. */
export function FileTable<Item extends { uid: string }>(props: TableProps<Item>) {
  const { tableHeight, tableWidth, container, setContainer, updateTableHeight } = useTableHeight()
  // The room also changes with what stands above, and is gone while another page is open.
  useEffect(() => {
    if (!container) return
    const observer = new ResizeObserver(updateTableHeight)
    observer.observe(container)
    return () => observer.disconnect()
  }, [container, updateTableHeight])
  return (
    <div
      ref={setContainer}
      className={joinClasses(fileTableStyles.fileTable, styles.table)}
      style={{ width: tableWidth }}
    >
      <DataTable<Item>
        rowKey="uid"
        pagination={false}
        showSorterTooltip={false}
        scroll={{ y: tableHeight === 'auto' ? undefined : tableHeight }}
        {...props}
      />
    </div>
  )
}
