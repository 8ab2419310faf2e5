import { useEffect } from 'react'
import type { PreemptStudentRecord } from '@pages/classroom'
import { Button, DataTable, fileTableStyles, Modal } from '@pages/ui-kit'
import styles from './noticeDialogs.module.css'
import { handlePreemption } from './handlePreemption'
import { useCloseWithClass } from './useCloseWithClass'
import { usePendingPreemptions } from './useTeachingNotices'

interface PreemptHandleModalProps {
  open: boolean
  mask: boolean
  onConfirm: () => void
}

/** Lets the teacher decide who really is the student. */
export function PreemptHandleModal({ open, mask, onConfirm }: PreemptHandleModalProps) {
  useCloseWithClass(onConfirm)
  const records = usePendingPreemptions()
  const isDone = open && records.length === 0
  useEffect(() => {
    if (isDone) onConfirm()
  }, [isDone, onConfirm])
  return (
    <Modal open={open} mask={mask} title="处理抢占情况" width={548} onClose={onConfirm}>
      <div className={styles.names}>以下姓名存在被人抢占的情况，请确认列表中已进入课堂的学生身份</div>
      <DataTable<PreemptStudentRecord>
        className={fileTableStyles.fileTable}
        rowKey="studentUid"
        dataSource={records}
        columns={columns}
        pagination={false}
        scroll={{ y: 336 }}
        showSorterTooltip={false}
      />
    </Modal>
  )
}

const orDash = (value?: string) => value || '-'

const columns = [
  { title: '学生姓名', dataIndex: 'studentName', width: 96, ellipsis: true },
  { title: '已进入课堂的设备IP', dataIndex: 'deviceIp', width: 158, render: orDash },
  { title: '座位编号', dataIndex: 'deviceCode', width: 88, render: orDash },
  {
    title: '操作',
    render: (_: unknown, record: PreemptStudentRecord) => (
      <div className={styles.actions}>
        <Button type="link" onClick={() => handlePreemption.keep(record)}>
          留在课堂
        </Button>
        <Button type="link" onClick={() => void handlePreemption.dismiss(record)}>
          请他下课
        </Button>
      </div>
    ),
  },
]
