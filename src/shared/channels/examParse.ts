import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

export interface ParsedExamQuestion {
  /** As written in the document. */
  number: string
  quesBody: string
  optionDtos: { option: string; optionBody: string }[]
  /** One character each. */
  correctAnswerArray: string[]
  quesScore: number
  quesTypeText: '判断题' | '单选题' | '多选题' | ''
  /** 1 single choice, 2 multiple choice, 3 true or false. */
  quesType: 1 | 2 | 3
  /** What the teacher has to compare with the document; absent when all of the question was read for sure. */
  doubt?: string
}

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
