import type { DeviceItemManager } from '@pages/classroom'
import { bindStore, MemoryStorage } from '@pages/stores'
import { type ClassActivities, provideRunningClass, type RunningClass, type RunningExam } from '../runningClass'

const nothing = () => {}

/** A running class for pages under test. Only what a test gives does something. */
export function provideTestClass(parts: Partial<RunningClass> = {}) {
  const idle: Partial<RunningClass> = {
    activities: { teachingActivities: [], getActivity: nothing } as Partial<ClassActivities> as ClassActivities,
    activityEvents: { on: nothing, off: nothing },
    seating: { getAllDeviceItems: () => [], isLock: () => false } as Partial<DeviceItemManager> as DeviceItemManager,
    clipboardSharing: {
      startClipboardSharing: async () => {},
      stopClipboardSharing: nothing,
      active: nothing,
      unActive: nothing,
    },
    exams: bindStore(new MemoryStorage(), (): RunningExam => ({ examsInfo: null, settingsModalVisible: false })),
  }
  provideRunningClass({ ...idle, ...parts } as RunningClass)
}
