import {
  CallStatus,
  MonitorStatus,
  screenConfigs,
  ScreenConfigType,
  TeachingActivityType,
  type TeachingDevice,
  type ThumbnailScreen,
} from '@pages/classroom'
import { WindowKey } from '@shared/window-keys'
import type { Slice } from './globalStoreTools'
import type { PreviewActions } from './types'

/** A refused stream is asked for again, for as long as somebody waits for it. */
const askAgainMs = 5000

/** Students' screens that the teacher watches large. Each has a slot, and a stream of its own that fills it. */
export const previewSlots: Slice<PreviewActions> = (store, { ws, settings, windows }) => {
  const retries = new Map<string, ReturnType<typeof setTimeout>>()

  const findSlot = (uid: string) =>
    store.get().thumbnailScreens.find(({ student }) => student?.teachingDeviceUid === uid)

  /** A student who has left the slots meanwhile is not brought back. */
  const changeSlot = (uid: string, change: (student: TeachingDevice) => Partial<ThumbnailScreen>) =>
    store.set({
      thumbnailScreens: store
        .get()
        .thumbnailScreens.map((slot) =>
          slot.student?.teachingDeviceUid === uid ? { ...slot, ...change(slot.student) } : slot,
        ),
    })

  const isPresenting = (uid: string) =>
    store
      .get()
      .teachingActivityStates.some(
        ({ type, memberList }) =>
          type === TeachingActivityType.student_broadcast &&
          memberList.some(({ isUp, teachingDeviceUid }) => isUp && teachingDeviceUid === uid),
      )

  function soundOf(isVoiceCall: boolean) {
    if (isVoiceCall) {
      return { broadcastConfig: { audioMute: false }, audioConfig: { enableMic: true, enableSpeaker: false } }
    }
    const withSound = !settings().forTeacherSetting.broadcastOnlyScene
    return { broadcastConfig: { audioMute: true }, audioConfig: { enableMic: withSound, enableSpeaker: withSound } }
  }

  async function startStream(uid: string, isAlone: boolean, isVoiceCall: boolean) {
    changeSlot(uid, (student) => ({
      student: { ...student, monitorStatus: MonitorStatus.connecting },
      videoShm: null,
    }))
    const request = {
      student: { teachingDeviceUid: uid },
      screenConfig: { ...screenConfigs[isAlone ? ScreenConfigType.detail : ScreenConfigType.mitiDetail], enable: true },
      videoStatReport: isPresenting(uid),
      highQuality: isAlone,
      ...soundOf(isVoiceCall),
    }
    // The slot shows that there is no picture.
    const reply = await ws.call('student.desktop.preview', request).catch(() => undefined)
    if (reply?.status === CallStatus.success) {
      const videoShm = { ...reply.videoShm, screenConfig: screenConfigs[ScreenConfigType.detail] }
      return changeSlot(uid, () => ({ videoShm }))
    }
    changeSlot(uid, (student) => ({ student: { ...student, videoShm: null, monitorStatus: MonitorStatus.pending } }))
    // Only as it was last wished for: before, it may have been for a voice call.
    clearTimeout(retries.get(uid))
    const askAgain = () => {
      const isWaiting = findSlot(uid)?.student?.monitorStatus === MonitorStatus.pending
      if (isWaiting) void startStream(uid, isAlone, isVoiceCall)
    }
    retries.set(uid, setTimeout(askAgain, askAgainMs))
  }

  const endStream = ({ teachingDeviceUid }: TeachingDevice) =>
    // A device that can't be told has no stream any more.
    void ws.call('student.desktop.previewClose', { student: { teachingDeviceUid } }).catch(() => {})

  return {
    batchShowStudentPreviewScreen(devices, isVoiceCall = false) {
      windows.show(WindowKey.main)
      windows.get(WindowKey.main)?.setFullscreen(true)
      store.set({
        thumbnailScreens: devices.map((student) => ({ visible: true, fullscreen: true, student, videoShm: null })),
      })
      void store.get().batchStartThumbnailScreenDeviceMonitor(isVoiceCall)
    },

    async batchStartThumbnailScreenDeviceMonitor(isVoiceCall, deviceUids = []) {
      const watched = store.get().thumbnailScreens.flatMap(({ student }) => student?.teachingDeviceUid ?? [])
      const started = deviceUids.length > 0 ? watched.filter((uid) => deviceUids.includes(uid)) : watched
      for (const uid of started) {
        if (findSlot(uid)) await startStream(uid, started.length === 1, isVoiceCall)
      }
    },

    closeThumbnail() {
      const { thumbnailScreen, thumbnailScreens } = store.get()
      store.set({
        thumbnailScreen: { visible: false, student: null, fullscreen: false, videoShm: null },
        thumbnailScreens: [],
      })
      for (const { student } of [thumbnailScreen, ...thumbnailScreens]) if (student) endStream(student)
      return true
    },

    getThumbnailStudents: () =>
      store.get().teachingDevices.filter(({ teachingDeviceUid }) => findSlot(teachingDeviceUid)),
    getThumbnailStudent(uid) {
      const { teachingDevices, thumbnailScreen } = store.get()
      const { student } = (uid ? findSlot(uid) : thumbnailScreen) ?? {}
      return teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === student?.teachingDeviceUid)
    },
    updateThumbnailStatus(fullscreen) {
      store.set({ thumbnailScreen: { ...store.get().thumbnailScreen, fullscreen } })
    },
  }
}
