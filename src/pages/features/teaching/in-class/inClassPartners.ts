import type { CancelableEvents, TeachingActivityMember, TeachingDevice } from '@pages/classroom'
import type { RunningActivity } from '@pages/features/teaching/devices'
import { type DiscussionGroups, provideDiscussionGroups } from '@pages/features/teaching/seating'

/** What the activities of a class tell the page that shows it. */
export interface ActivityEvents {
  updateMembers: { activity: RunningActivity; joinList: TeachingActivityMember[]; exitList: TeachingActivityMember[] }
  end: RunningActivity
}

interface InClassPartners {
  activityEvents?: Pick<CancelableEvents<ActivityEvents>, 'on' | 'off'>
  /** Shares the clipboard with the remote-controlled student while the teacher works there. */
  clipboardSharing?: { active(): unknown; unActive(): unknown }
  discussion?: DiscussionGroups & { notifyStudentUpdateDisplayKey(devices: TeachingDevice[]): unknown }
}

export const inClassPartners: InClassPartners = {}

/** The main window hands over what else runs in a class before it shows the in-class page. */
export function provideInClassPartners(partners: InClassPartners) {
  Object.assign(inClassPartners, partners)
  if (partners.discussion) provideDiscussionGroups(partners.discussion)
}
