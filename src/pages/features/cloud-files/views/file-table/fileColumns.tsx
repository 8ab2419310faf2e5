import type { TableColumnsType } from 'antd'
import dayjs from 'dayjs'
import type { ReactNode } from 'react'
import {
  type CloudFileItem,
  compareFileName,
  formatFileSize,
  getFileKindLabel,
  getTypeFilters,
  selectionLabel,
} from '../../model'
import styles from './fileColumns.module.css'

interface FileColumnOptions {
  rows: readonly CloudFileItem[]
  selectNum: number
  /** Search results need room for more. */
  isSearching: boolean
  renderName: (item: CloudFileItem) => ReactNode
}

/** What tables of cloud files show of each. */
export function fileColumns(options: FileColumnOptions): TableColumnsType<CloudFileItem> {
  const { rows, selectNum, isSearching, renderName } = options
  const width = isSearching ? '15%' : '18%'
  return [
    {
      title: selectionLabel(selectNum, rows.length, '文件名'),
      key: 'name',
      sorter: inOrder((one, other) => compareFileName(one.name, other.name)),
      render: (_, item) => renderName(item),
    },
    {
      title: '大小',
      key: 'fileSize',
      width,
      sorter: inOrder((one, other) => one.fileSize - other.fileSize),
      render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--'),
    },
    {
      title: '类型',
      key: 'ext',
      width,
      filters: getTypeFilters(rows),
      onFilter: (label, { ext, isAdd }) => isAdd || getFileKindLabel(ext) === label,
      render: (_, { ext }) => getFileKindLabel(ext),
    },
    {
      title: '更新时间',
      key: 'updateTime',
      width,
      sorter: inOrder((one, other) => one.updateTime - other.updateTime),
      render: (_, { updateTime }) => (
        <span className={styles.time}>{updateTime > 0 && dayjs(updateTime).format('MM-DD  HH:mm')}</span>
      ),
    },
  ]
}

/** A new folder stays on top while its name is typed, however the table is sorted. */
const inOrder =
  (compare: (one: CloudFileItem, other: CloudFileItem) => number) =>
  (one: CloudFileItem, other: CloudFileItem, order?: 'ascend' | 'descend' | null) => {
    const newFirst = Number(other.isAdd ?? false) - Number(one.isAdd ?? false)
    return newFirst * (order === 'descend' ? -1 : 1) || compare(one, other)
  }
