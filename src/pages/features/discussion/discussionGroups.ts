import { AvatarType, type DeviceItem, DiscussionGroupType } from '@pages/classroom'
import type { DiscussionGroup } from './discussionTypes'

export const totalDiscussionGroup: DiscussionGroup = {
  groupUid: 'total_group',
  type: DiscussionGroupType.total,
  name: '全员讨论',
  avatar: { type: AvatarType.image, background: '#FFD8C1' },
  unReadCount: 0,
}

/** The fifth repeats the first. */
const avatarColours = [
  { background: '#E8F1FF', textColor: '#1D70F2' },
  { background: '#E8FFF6', textColor: '#00CC7E' },
  { background: '#EBE8FF', textColor: '#5F4CEB' },
  { background: '#FFD8C1', textColor: '#FF7626' },
  { background: '#E8F1FF', textColor: '#1D70F2' },
]

/** The groups of a discussion: the whole class, then those of the seating chart. */
export const toDiscussionGroups = (seatingGroups: DeviceItem[]): DiscussionGroup[] => [
  { ...totalDiscussionGroup },
  ...seatingGroups.map(({ uid, name = '' }, index) => ({
    groupUid: uid,
    type: DiscussionGroupType.partial,
    name,
    avatar: { type: AvatarType.text, ...avatarColours[index % avatarColours.length] },
    unReadCount: 0,
    latestMessage: null,
  })),
]
