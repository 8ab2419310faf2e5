/*
 * Builds the columns that tables of files put together as they need. They are functions because
 * the title, the filters and the cells depend on the rows and the selection of the moment, so a
 * table has to call them again when these change. The columns that can be sorted all go through
 * `inOrder`, which holds a new folder at the top.
 */
import type { TableColumnType } from 'antd'
import dayjs from 'dayjs'
import type { ReactNode } from 'react'
import {
  type CloudFileItem,
  compareFileName,
  formatFileSize,
  getFileKindLabel,
  getTypeFilters,
  selectionLabel,
} from '@pages/files'
import { EllipsisText } from '@pages/ui-kit'
import styles from './columns.module.css'

type Column<Item> = TableColumnType<Item>

interface NameColumnOptions<Item> {
  rows: readonly Item[]
  selectNum: number
  renderName: (item: Item) => ReactNode
}

/**
 * It has no width of its own and takes what the other columns leave.
 */
export const nameColumn = <Item extends CloudFileItem>(options: NameColumnOptions<Item>): Column<Item> => ({
  title: selectionLabel(options.selectNum, options.rows.length, '文件名'),
  key: 'name',
  sorter: inOrder((one, other) => compareFileName(one.name, other.name)),
  render: (_, item) => options.renderName(item),
})

/**
 * `width` is a share such as '18%'. `FileTable` turns it into whole pixels: of 1001 px it makes
 * 180, not 180.18.
 */
export const sizeColumn = <Item extends CloudFileItem>(width: string): Column<Item> => ({
  title: '大小',
  key: 'fileSize',
  width,
  sorter: inOrder((one, other) => one.fileSize - other.fileSize),
  // A size of 0 is shown as '--' too.
  render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--'),
})

export const kindColumn = <Item extends CloudFileItem>(width: string, rows: readonly Item[]): Column<Item> => ({
  title: '类型',
  key: 'ext',
  width,
  filters: getTypeFilters(rows),
  // `isAdd` comes first, so that no filter can hide the folder being named.
  onFilter: (label, { ext, isAdd }) => isAdd || getFileKindLabel(ext) === label,
  // All that follows the last dot of a name counts as its kind.
  render: (_, { ext }) => <EllipsisText ellipsis text={getFileKindLabel(ext)} />,
})

interface TimeColumnOptions {
  title: string
  width: string
  format: string
}

/** Empty for a time of 0. */
export const timeColumn = <Item extends CloudFileItem>({ title, width, format }: TimeColumnOptions): Column<Item> => ({
  title,
  key: 'updateTime',
  width,
  sorter: inOrder((one, other) => one.updateTime - other.updateTime),
  render: (_, { updateTime }) => (
    <span className={styles.time}>{updateTime > 0 && dayjs(updateTime).format(format)}</span>
  ),
})

/** A new folder stays on top while its name is typed, however the table is sorted. */
const inOrder =
  (compare: (one: CloudFileItem, other: CloudFileItem) => number) =>
  (one: CloudFileItem, other: CloudFileItem, order?: 'ascend' | 'descend' | null) => {
    // The factor below makes up for the table, which negates the result when descending: a new
    // `one` gives -1, turned to 1 here and back to -1 there. A result of 0 falls through to
    // `compare`.
    const newFirst = Number(other.isAdd ?? false) - Number(one.isAdd ?? false)
    return newFirst * (order === 'descend' ? -1 : 1) || compare(one, other)
  }
