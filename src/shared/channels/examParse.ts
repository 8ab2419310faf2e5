import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

export interface ParsedExamQuestion {
  /** As written in the document. */
  number: string
  quesBody: string
  optionDtos: { option: string; optionBody: string }[]
  /** Letters; without options also a word, such as "正确". */
  correctAnswerArray: string[]
  quesScore: number
  quesTypeText: '判断题' | '单选题' | '多选题' | ''
  /** 1 single choice, 2 multiple choice, 3 true or false. */
  quesType: 1 | 2 | 3
  /** What the teacher has to compare with the document; absent when all of the question was read for sure. */
  doubt?: string
}

/** The `doubt` of a question that lacks nothing but its score, so that a typed one settles it. */
export const scoreNotRead = '分值没有写在【分值】之后，没有导入'

/** Reads questions out of a Word document. */
export interface ExamParseCommands {
  start(path: string): Promise<void>
  stop(): Promise<void>
  init(): Promise<void>
  onParseFinish(handler: (failure?: unknown, questions?: ParsedExamQuestion[]) => void): Unsubscribe
}

export const examParseChannel: ChannelContract<ExamParseCommands> = {
  name: 'exam-parse',
  commands: { start: 'invoke', stop: 'invoke', init: 'invoke', onParseFinish: 'listen' },
}
