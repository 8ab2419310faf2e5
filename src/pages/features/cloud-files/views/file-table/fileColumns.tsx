import type { TableColumnsType } from 'antd'
import type { ReactNode } from 'react'
import type { CloudFileItem } from '@pages/files'
import { kindColumn, nameColumn, sizeColumn, timeColumn } from './columns'

interface FileColumnOptions {
  rows: readonly CloudFileItem[]
  selectNum: number
  /** Search results need room for more. */
  isSearching: boolean
  renderName: (item: CloudFileItem) => ReactNode
}

/** What the tables of the teacher's own files show of each. */
export function fileColumns({ isSearching, ...options }: FileColumnOptions): TableColumnsType<CloudFileItem> {
  const width = isSearching ? '15%' : '18%'
  return [
    nameColumn(options),
    sizeColumn(width),
    kindColumn(width, options.rows),
    timeColumn({ title: '更新时间', width, format: 'MM-DD  HH:mm' }),
  ]
}
