import { orderBy } from 'lodash-es'

interface ExamResult {
  studentInfo: { studentUid: string }
  /** A score of -1: not rated. */
  studentExamInfo: { correctScore: number }
}

/** The best first. Equal scores get one rank after the other; who isn't rated has none. */
export function rankExamResults<Result extends ExamResult>(
  results: Result[],
): (Result & { uid: string; sort?: number })[] {
  let rank = 0
  return orderBy(results, ({ studentExamInfo }) => studentExamInfo.correctScore, 'desc').map((result) => {
    const uid = result.studentInfo.studentUid
    return result.studentExamInfo.correctScore === -1 ? { ...result, uid } : { ...result, uid, sort: ++rank }
  })
}
