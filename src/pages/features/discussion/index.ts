export { DiscussionBoardStore } from './discussionBoardStore'
export { DiscussionService } from './discussionService'
