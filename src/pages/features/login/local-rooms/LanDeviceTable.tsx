/*
 * Shows the found devices in a table that is sorted by name at first and can also be sorted by
 * address. Rows, ticks and their handler come from the caller. The table holds none of them and
 * only fixes the columns, the row key and the height.
 */
import type { TableProps } from 'antd'
import type { WakeUpDevice } from '@pages/classroom'
import { compareFileName } from '@pages/files'
import { DataTable, Empty, fileTableStyles } from '@pages/ui-kit'
import { addressValue } from './ipRanges'

const columns: TableProps<WakeUpDevice>['columns'] = [
  {
    title: '设备名称',
    dataIndex: 'deviceName',
    ellipsis: true,
    defaultSortOrder: 'ascend',
    sorter: (one, other) => compareFileName(one.deviceName, other.deviceName),
  },
  {
    title: 'IP地址',
    dataIndex: 'ipAddress',
    sorter: (one, other) => addressValue(one.ipAddress) - addressValue(other.ipAddress),
  },
]

export function LanDeviceTable(props: Pick<TableProps<WakeUpDevice>, 'dataSource' | 'rowSelection'>) {
  return (
    <DataTable<WakeUpDevice>
      {...props}
      className={fileTableStyles.fileTable}
      rowKey="deviceUid"
      columns={columns}
      pagination={false}
      showSorterTooltip={false}
      scroll={{ y: 210 }}
      locale={{ emptyText: <Empty image="deviceEmpty" title="暂无相应设备" size="small" style={{ height: 209 }} /> }}
    />
  )
}
