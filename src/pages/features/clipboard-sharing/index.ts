/*
 * Wires createClipboardSharing to the channel clients, the stores and the global messages, and
 * exports the one helper that results. State is handed over as functions.
 */
import { ClipboardClient, LoggerClient, YkrClient } from '@pages/channels'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { globalMessageClient } from '@pages/features/global-message'
import { ActivityManager } from '@pages/features/teaching/activities'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { SettingsStore } from '@pages/stores/settings'
import { createClipboardSharing } from './createClipboardSharing'

/** The main window runs it while the teacher controls students' devices. */
export const clipboardSharingHelper = createClipboardSharing({
  clipboard: ClipboardClient,
  ykr: YkrClient,
  // A function, so that a changed setting counts from the next call on.
  settings: () => SettingsStore.get().remoteControlSetting.clipboard,
  // Only an activity that is under way counts; without one the list is empty, not undefined.
  controlledUids: () =>
    ActivityManager.getActivity(TeachingActivityType.remoteControl, TeachingActivityStatus.ing)
      ?.getMemberList()
      .map(({ teachingDeviceUid }) => teachingDeviceUid) ?? [],
  showBesideName: (clipboardSyncMessage) => CrossTeachingStore.set({ clipboardSyncMessage }),
  tellEverywhere: globalMessageClient.message,
  clearMessage: globalMessageClient.clear,
  logger: LoggerClient,
})
