import type { ParsedExamQuestion } from '@shared/channels/examParse'

export enum ExamQuestionType {
  single = 1,
  mult = 2,
  trueOrfalse = 3,
}

export const examQuestionTypeTexts: Record<ExamQuestionType, string> = {
  [ExamQuestionType.single]: '单选题',
  [ExamQuestionType.mult]: '多选题',
  [ExamQuestionType.trueOrfalse]: '判断题',
}

export interface ExamOption {
  /** Unique within the open paper. */
  optionUid: string
  /** Its letter. */
  option: string
  /** HTML. */
  optionBody: string
  /** The text in it. */
  optionsContent: string
}

/** A question while its paper is open. */
export interface ExamQuestion {
  /** Unique within the open paper; also the id of its card on the page. */
  quesUid: string
  quesType: ExamQuestionType
  /** HTML. */
  quesBody: string
  /** The text in it. */
  quesContent: string
  /** NaN while there is no valid one. */
  quesScore: number
  /** Letters of the right options, ascending. */
  correctAnswerArray: string[]
  optionDtos: ExamOption[]
  /** What to compare with the Word document; gone once the teacher has done so. */
  doubt?: string
  /** Both say what the last check found. */
  checkSuccess: boolean
  checkErrorText: string
}

/** A question as the cloud keeps it. */
export interface StoredQuestion extends Pick<ExamQuestion, 'quesType' | 'quesBody' | 'quesScore'> {
  /** JSON of a list: the uids of the right options. */
  correctAnswer?: string | null
  optionDtos: Pick<ExamOption, 'optionUid' | 'option' | 'optionBody'>[]
}

export type LoadedQuestion = ParsedExamQuestion | StoredQuestion

/** The paper that is open in the editor. */
export interface ExamPaperBase {
  title: string
  questions: LoadedQuestion[]
  /** The stored paper that is edited; a new one has none yet. */
  paperUid?: string
}

/** A stored paper in the list. */
export interface ExamPaper {
  paperUid: string
  paperName: string
  quesNum: number
  /** Seconds since 1970. */
  updateTime: number
  /** Its name is being typed. */
  edit?: boolean
}
