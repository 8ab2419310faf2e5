import { displayName } from '@pages/stores/device-control'
import { Button, DataTable, Empty, fileTableStyles } from '@pages/ui-kit'
import { ControlFrame } from '../ControlFrame'
import { ControlView, showView } from '../controlViews'
import { type ListedViolation, useViolations } from './useViolations'

const backToApplications = () => showView(ControlView.applications)

export function ViolationList() {
  const { violations, enable, disable, enableAll } = useViolations()
  const cut = { ellipsis: true } as const

  return (
    <ControlFrame
      title="最近一节课违规记录"
      onClose={backToApplications}
      footer={
        <>
          <Button onClick={backToApplications}>取 消</Button>
          <Button type="primary" disabled={violations.every(({ enabled }) => enabled)} onClick={() => void enableAll()}>
            一键禁用
          </Button>
        </>
      }
    >
      {violations.length === 0 ? (
        <Empty image="fileEmpty" title="暂无记录" />
      ) : (
        <DataTable<ListedViolation>
          className={fileTableStyles.fileTable}
          rowKey="key"
          dataSource={violations}
          pagination={false}
          scroll={{ y: 360 }}
          columns={[
            { title: '应用名称', width: 150, ...cut, render: (_, record) => displayName(record) },
            { title: '操作人', width: 174, ...cut, render: (_, { names }) => names.join('、') },
            { title: '设备IP', width: 174, ...cut, render: (_, { ips }) => ips.join('、') },
            {
              title: '操作',
              render: (_, record) => (
                <Button type="link" onClick={() => (record.enabled ? disable(record) : enable(record))}>
                  {record.enabled ? '取消禁用' : '禁用'}
                </Button>
              ),
            },
          ]}
        />
      )}
    </ControlFrame>
  )
}
