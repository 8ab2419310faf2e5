export * from './classroomEnums'

/** Kind of a process in the application policy of student devices. */
export enum ProcessListType {
  blackList = 0,
  whiteList = 1,
  others = 2,
}

/** State of an answer-card interaction. */
export enum InteractionStatus {
  pending = '1',
  ing = '2',
  setAnswer = '3',
  end = '4',
}

export enum DiscussionMessageType {
  text = '1',
  emoji = '2',
  image = '3',
}

export enum DiscussionRole {
  student = '1',
  teacher = '2',
}

export enum DiscussionGroupType {
  total = '1',
  partial = '2',
}

export enum AvatarType {
  image = '1',
  text = '2',
}
