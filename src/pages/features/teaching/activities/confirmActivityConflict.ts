import { teachingActivityTypeNames } from '@pages/classroom'
import { openQuestion } from '@pages/features/shared'
import type { ConfirmActivityConflict } from './activityManager'

export const confirmActivityConflict: ConfirmActivityConflict = (running, wanted, { onOk, onCancel }) =>
  openQuestion({
    title: `确认开启${teachingActivityTypeNames[wanted]}？`,
    content: `若开启，当前的${teachingActivityTypeNames[running]}将自动结束`,
    cancelText: '取 消',
    okText: '确 定',
    onOk,
    onCancel,
  }).destroy
