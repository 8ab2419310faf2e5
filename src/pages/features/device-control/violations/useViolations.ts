import { ProcessListType } from '@pages/classroom'
import {
  DeviceControlService,
  DeviceControlStore,
  type ProcessInfo,
  type ViolationRecord,
} from '@pages/stores/device-control'
import { askTeacher } from '@pages/features/shared'
import { showMessage } from '@pages/ui-kit'
import { onlineDevices } from '../controlViews'

/** `enabled`: the application is forbidden now. */
export type ListedViolation = ViolationRecord & { enabled: boolean }

/** The applications that students have run against the rules, and what the teacher does about them. */
export function useViolations() {
  const records = DeviceControlStore(({ violations }) => violations.records)
  DeviceControlStore(({ appWhiteKeyList }) => appWhiteKeyList)
  DeviceControlStore(({ localProcessInfoList }) => localProcessInfoList)
  const all = DeviceControlStore.get().getFullProcessList()
  const isForbidden = (key: string) => all.some((info) => info.key === key && info.type === ProcessListType.blackList)
  const violations: ListedViolation[] = records.map((record) => ({ ...record, enabled: isForbidden(record.key) }))

  return {
    violations,
    enable(record: ViolationRecord) {
      forbid([record])
      tell('禁用成功')
    },
    disable({ key }: ViolationRecord) {
      const { appWhiteKeyList } = DeviceControlStore.get()
      if (!appWhiteKeyList.includes(key)) DeviceControlStore.set({ appWhiteKeyList: [key, ...appWhiteKeyList] })
      tell('取消禁用成功')
    },
    async enableAll() {
      const isConfirmed = await askTeacher({
        title: '确定禁用所选的应用？',
        content: '如若有系统应用，禁用后可能导致系统不可用，请谨慎操作。',
        okText: '确 定',
        cancelText: '取 消',
      })
      if (!isConfirmed) return
      forbid(violations.filter(({ enabled }) => !enabled))
      tell('禁用成功')
    },
  }
}

function forbid(records: ViolationRecord[]) {
  const { localProcessInfoList, appWhiteKeyList } = DeviceControlStore.get()
  const keys = records.map(({ key }) => key)
  const added = records.filter(({ key }) => !localProcessInfoList.some((info) => info.key === key)).map(toProcessInfo)
  DeviceControlStore.set({
    localProcessInfoList: [...added, ...localProcessInfoList],
    appWhiteKeyList: appWhiteKeyList.filter((key) => !keys.includes(key)),
  })
}

const toProcessInfo = ({ procName, sign, appName, icoPath, key, appNameSame }: ViolationRecord): ProcessInfo => ({
  procName,
  sign,
  appName,
  icoPath,
  key,
  appNameSame,
})

function tell(msg: string) {
  DeviceControlService.sendProcessListForDevices(onlineDevices()).catch(() => {}) // They get it when they next start.
  showMessage({ msg, type: 'success' })
}
