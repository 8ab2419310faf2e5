import {
  BindStatus,
  DeviceDisplayKey,
  DeviceStatus,
  getpreemptNoticeId,
  isTemporary,
  StudentConnectStatus,
  TeachingNoticeType,
} from '@pages/classroom'
import {
  applyActivity,
  applyConnectReport,
  applyMonitorResult,
  applyMonitorStatus,
  applyPowerStatus,
} from './deviceStates'
import type { Slice } from './globalStoreTools'
import type { TeachingActions, TeachingState } from './types'

/** Closed by the teacher, these stay away for the rest of the class. */
const closedForGood = [TeachingNoticeType.unJoinStudent, TeachingNoticeType.offline]

export const teachingSlice: Slice<TeachingState & TeachingActions> = (store) => ({
  inClassInfo: null,
  teachingActivityStates: [],
  teachingDevices: [],
  teacherDevice: null,
  teachingNotices: [],
  teachingNoticeNotShowIds: [],
  startupEndTeaching: false,
  teachingActivityLeading: { lessonActivity: true },
  teachingDeviceDisplayInfoKey: DeviceDisplayKey.name,
  preemptStduentRecords: [],
  latelyClassHomeWorkCacheMap: {},
  thumbnailScreen: { visible: false, fullscreen: false },
  thumbnailScreens: [],

  isTeaching: () => Boolean(store.get().inClassInfo),
  getOnlineDevices: () =>
    store.get().teachingDevices.filter(({ deviceStatus }) => deviceStatus === DeviceStatus.connected),
  getOffLineDevices: () =>
    store.get().teachingDevices.filter(({ deviceStatus }) => deviceStatus !== DeviceStatus.connected),
  getOnlineAndBindedDevices: () =>
    store
      .get()
      .getOnlineDevices()
      .filter(({ bindStatus }) => bindStatus === BindStatus.bind),

  updateTeachingDeviceConnectStatus(report) {
    if (report.students.length === 0) return
    const { devices, ...changes } = applyConnectReport(store.get().teachingDevices, report)
    store.set({ teachingDevices: devices })
    return changes
  },
  updateAllTeachingDeviceToOffline() {
    const students = store
      .get()
      .getOnlineDevices()
      .map(({ teachingDeviceUid }) => ({ teachingDeviceUid, status: StudentConnectStatus.offline }))
    const changes = store.get().updateTeachingDeviceConnectStatus({ students })
    return changes ?? { offlineDevices: [], onlineDevices: [] }
  },
  setTeachingDeviceMonitorStatus(devices, status) {
    store.set({ teachingDevices: applyMonitorStatus(store.get().teachingDevices, devices, status) })
  },
  updateTeachingDeviceMonitorStatus(result, screenConfig) {
    if (!result.students?.length) return
    store.set({ teachingDevices: applyMonitorResult(store.get().teachingDevices, result, screenConfig) })
  },
  updateDeviceTeachingType(teachingDeviceUids, action, type) {
    if (teachingDeviceUids.length === 0) return
    store.set({ teachingDevices: applyActivity(store.get().teachingDevices, teachingDeviceUids, action, type) })
  },
  clearDeviceTeachingType() {
    const { teachingDevices } = store.get()
    if (teachingDevices.length === 0) return
    store.set({
      teachingDevices: teachingDevices.map((device) => ({ ...device, allIngTeachingTypes: [], teachingType: null })),
    })
  },
  updateTeachingDevicePowerStatus(deviceUids, status, force = false) {
    store.set({ teachingDevices: applyPowerStatus(store.get().teachingDevices, deviceUids, status, force) })
  },

  clearInClassInfo() {
    store.set({
      inClassInfo: null,
      thumbnailScreen: { visible: false },
      teachingActivityStates: [],
      teachingDevices: [],
      teachingNotices: [],
      teachingNoticeNotShowIds: [],
      preemptStduentRecords: [],
      teacherDevice: null,
    })
  },

  pushTeachingNotice(notice) {
    store.set((draft) => {
      if (draft.teachingNoticeNotShowIds.includes(notice.id)) return
      const shown = draft.teachingNotices.find(({ id }) => id === notice.id)
      if (shown) shown.message = notice.message
      else draft.teachingNotices.unshift(notice)
    })
  },
  removeTeachingNotice(id, byUser = false) {
    store.set((draft) => {
      const index = draft.teachingNotices.findIndex((notice) => notice.id === id)
      if (index < 0) return
      const [{ type }] = draft.teachingNotices.splice(index, 1)
      if (byUser && closedForGood.includes(type)) draft.teachingNoticeNotShowIds.push(id)
    })
  },
  syncTeachingNotice() {
    const { teachingDevices, teachingNotices, appUserMode } = store.get()
    const temporary = teachingDevices.filter((device) => device.deviceUid && isTemporary(device, appUserMode))
    const outdated = new Set(temporary.map(({ deviceUid }) => getpreemptNoticeId(deviceUid)))
    const kept = teachingNotices.filter(
      ({ type, id }) => type !== TeachingNoticeType.preemptDevice || !outdated.has(id),
    )
    if (kept.length < teachingNotices.length) store.set({ teachingNotices: kept })
  },
})
