import { YkrClient } from '@pages/channels'
import type { TeachingDevice } from '@pages/classroom'
import { oneAtATime } from '@pages/features/shared'
import { showMessage } from '@pages/ui-kit'
import { uuid } from '@shared/registry'
import { findTargets } from '../../deviceSelection'
import { historyLimit, type ManualCommand, teachingRemoteCommandStore } from '../remoteCommandStore'

/** Gives true when the devices were told. */
export const runManualCommand = oneAtATime(async (selected: TeachingDevice[], command: ManualCommand) => {
  const { path, name, params = '', runmode = '0' } = command
  if (!path) return void showMessage({ msg: '命令路径不能为空', type: 'warning' })
  if (!name) return void showMessage({ msg: '命令名称不能为空', type: 'warning' })
  const uids = findTargets(selected).map(({ teachingDeviceUid }) => teachingDeviceUid)
  if (uids.length === 0) return
  try {
    await YkrClient.forwardToStudent('teacher.remoteControl.manualOpenApp', uids, {
      apps: [{ path: encodeURIComponent(path), name, args: params, window: Number(runmode) }],
    })
  } catch {
    return void showMessage({ msg: '启动失败', type: 'error' })
  }
  teachingRemoteCommandStore.set(({ historyManualRunAppList }) => ({
    historyManualRunAppList: [{ ...command, uid: uuid() }, ...historyManualRunAppList].slice(0, historyLimit),
  }))
  showMessage({ msg: '启动成功', type: 'success' })
  return true
})
