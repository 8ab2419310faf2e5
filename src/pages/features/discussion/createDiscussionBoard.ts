import type { StoreCreator } from '@pages/stores'
import type { DiscussionGroup, DiscussionMessage } from './discussionTypes'

export interface DiscussionBoardState {
  /** What students have sent and the teacher hasn't read, by group, in order of arrival. */
  unReadMessageDataPool: Record<string, DiscussionMessage[]>
  /** What the board shows, by group. */
  groupMessageDataPool: Record<string, DiscussionMessage[]>
  /** Empty for none. */
  currentSelectedGroupUid: string
  /** The whole class first, then the seating groups. */
  groupList: DiscussionGroup[]
}

export interface DiscussionBoardActions {
  getCurrentGroup(): DiscussionGroup | undefined
  clear(): void
}

export type DiscussionBoardStoreState = DiscussionBoardState & DiscussionBoardActions

const emptyBoard = (): DiscussionBoardState => ({
  unReadMessageDataPool: {},
  groupMessageDataPool: {},
  currentSelectedGroupUid: '',
  groupList: [],
})

export const createDiscussionBoard: StoreCreator<DiscussionBoardStoreState> = (store) => ({
  ...emptyBoard(),
  getCurrentGroup() {
    const { groupList, currentSelectedGroupUid } = store.get()
    return groupList.find(({ groupUid }) => groupUid === currentSelectedGroupUid)
  },
  clear: () => store.set(emptyBoard()),
})
