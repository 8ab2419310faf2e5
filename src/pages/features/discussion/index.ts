export { DiscussionBoardStore } from './discussionBoardStore'
export { DiscussionService } from './discussionService'
export type { DiscussionGroup, DiscussionMessage } from './discussionTypes'
