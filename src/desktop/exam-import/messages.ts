import type { ParsedExamQuestion } from '@shared/channels/examParse'

/** What the desktop process tells the thread that reads Word documents. */
export type ParserRequest =
  | { action: 'exam.parser.start'; uid: string; params: { filePath: string } }
  | { action: 'exam.parser.stop'; uid: string; params: Record<string, never> }

/** The thread's answer to a start that was neither stopped nor replaced. */
export interface ParserAnswer {
  action: 'method.response'
  /** That of the start. */
  uid: string
  /** Absent on success. */
  error?: string
  /** What lies behind the error, for the log. */
  cause?: string
  data: ParsedExamQuestion[]
}
