import { randomUUID } from 'node:crypto'
import { type Handler, Reply, type Routes } from '../../frame/routes'
import { room, schoolClass, students } from '../../school'
import { sampleExamDocument } from '../files/sampleExam'
import { GatewayFailure } from './gateway'

interface Option {
  option: string
  optionBody: string
}

interface Question {
  quesType: number
  quesBody: string
  quesScore: number
  /** JSON text of the right options' letters. */
  correctAnswer: string
  optionDtos: Option[]
}

interface Paper {
  paperUid: string
  paperName: string
  updateTime: number
  questionDtos: Question[]
}

interface Exam {
  examUid: string
  examName: string
  paperUid: string
  /** Seconds since 1970, as all times here. */
  startTime: number
  endTime: number
  questions: Question[]
  /** Letters of the options that each student has chosen, by student and number of the question. */
  answers: Record<string, string[][]>
}

export interface ExamRecords {
  papers: Paper[]
  exams: Exam[]
}

const now = () => Math.floor(Date.now() / 1000)

const choice = (quesBody: string, bodies: string[], right: string[]): Question => ({
  quesType: right.length > 1 ? 2 : 1,
  quesBody,
  quesScore: 5,
  correctAnswer: JSON.stringify(right),
  optionDtos: bodies.map((optionBody, index) => ({ option: String.fromCharCode(65 + index), optionBody })),
})

export const samplePaper = (): Paper => ({
  paperUid: 'paper-1',
  paperName: '三年级数学小测',
  updateTime: now(),
  questionDtos: [
    choice('36 ÷ 4 = ?', ['8', '9', '12'], ['B']),
    choice('下列哪些数是偶数？', ['14', '27', '30', '41'], ['A', 'C']),
    choice('一个正方形的边长是 5 厘米，它的周长是多少？', ['10 厘米', '20 厘米', '25 厘米'], ['B']),
  ],
})

/** Stored options have uids of their own, and the right ones are named by them. */
function withOptionUids(question: Question, index: number) {
  const uidOf = (letter: string) => `${index + 1}-${letter}`
  return {
    ...question,
    optionDtos: question.optionDtos.map((option) => ({ ...option, optionUid: uidOf(option.option) })),
    correctAnswer: JSON.stringify((JSON.parse(question.correctAnswer) as string[]).map(uidOf)),
  }
}

const isRight = (question: Question, answer: string[]) => question.correctAnswer === JSON.stringify(answer)

/** A row for every student of the class. Who hasn't opened the exam is offline and gets no score. */
const answersOf = ({ questions, answers }: Exam) =>
  students.map(({ studentUid, studentName, studentCode }, index) => {
    const own = answers[studentUid]
    const score = own?.reduce(
      (sum, answer, at) => sum + (isRight(questions[at], answer) ? questions[at].quesScore : 0),
      0,
    )
    return {
      studentInfo: { studentUid, studentName, studentCode, className: schoolClass.className },
      deviceInfo: { ipAddress: room.studentDevices[index]?.netInfos[0].ipAddress ?? '', powerStatus: Boolean(own) },
      studentExamInfo: { answeredNum: own?.length ?? 0, quesNum: questions.length, correctScore: score ?? -1 },
    }
  })

export function examRoutes(records: ExamRecords): Routes {
  const paper = (uid: string) => {
    const found = records.papers.find(({ paperUid }) => paperUid === uid)
    if (!found) throw new GatewayFailure('060001', '试卷不存在')
    return found
  }
  const exam = (uid: string) => {
    const found = records.exams.find(({ examUid }) => examUid === uid)
    if (!found) throw new GatewayFailure('060002', '考试不存在')
    return found
  }
  const remove = (uid: string) => {
    records.papers = records.papers.filter(({ paperUid }) => paperUid !== uid)
  }

  return {
    'GET /teaching/exam/v1/paper/template/info': ({ origin }) => [
      { paperName: '批量上传习题示例一.docx', paperUrl: `${origin}/samples/exam-1.docx` },
      { paperName: '批量上传习题示例二.docx', paperUrl: `${origin}/samples/exam-2.docx` },
    ],
    'GET /teaching/exam/v1/papers': () =>
      records.papers.map(({ paperUid, paperName, updateTime, questionDtos }) => ({
        paperUid,
        paperName,
        updateTime,
        quesNum: questionDtos.length,
      })),
    'GET /teaching/exam/v1/paper/:paper': ({ params }) => {
      const { paperUid, paperName, questionDtos } = paper(params.paper)
      return { paperUid, paperName, questionDtos: questionDtos.map(withOptionUids) }
    },
    'POST /teaching/exam/v1/paper': ({ body: { needRemovePaperUid, savePaperReqDto } }) => {
      if (needRemovePaperUid) remove(needRemovePaperUid)
      records.papers.unshift({ ...savePaperReqDto, paperUid: randomUUID(), updateTime: now() })
    },
    'PUT /teaching/exam/v1/paper': ({ body }) => {
      Object.assign(paper(body.paperUid), { paperName: body.paperName, updateTime: now() })
    },
    'DELETE /teaching/exam/v1/paper/:paper': ({ params }) => remove(params.paper),

    'POST /teaching/exam/v1/exam': ({ body: { paperUid, startTime, endTime } }) => {
      const { paperName, questionDtos } = paper(paperUid)
      const examUid = randomUUID()
      const exam = { examUid, examName: paperName, paperUid, startTime, endTime, questions: questionDtos, answers: {} }
      records.exams.unshift(exam)
      return examUid
    },
    'PUT /teaching/exam/v1/exam/:exam/end': ({ params }) => {
      const ended = exam(params.exam)
      ended.endTime = Math.min(ended.endTime, now())
    },
    'GET /teaching/exam/v1/exam/all': () =>
      records.exams
        .filter(({ endTime }) => endTime <= now())
        .map(({ examUid, examName, startTime, endTime, answers }) => {
          const studentNum = Object.keys(answers).length
          return { examUid, examName, startTime, endTime, studentNum }
        }),
    'GET /teaching/exam/v1/exam/:exam/student/answer/info': ({ params }) => answersOf(exam(params.exam)),
  }
}

/** What the student apps ask while an exam runs. */
export function studentExamRoutes(records: ExamRecords, onChange: () => void): Routes {
  const runningExam = (uid: string) =>
    records.exams.find(({ examUid, endTime }) => examUid === uid && endTime > Date.now() / 1000)

  return {
    'GET /student/exam/:exam': ({ params, query }) => {
      const exam = runningExam(params.exam)
      if (!exam) return new Reply(404)
      exam.answers[query.studentUid] ??= []
      return exam.questions
    },
    'POST /student/exam/:exam/answer': ({ params, body }) => {
      const exam = runningExam(params.exam)
      if (!exam) return new Reply(404)
      exam.answers[body.studentUid][body.question] = body.answer
      onChange()
      return {}
    },
  }
}

const sample =
  (name: Parameters<typeof sampleExamDocument>[0]): Handler =>
  async () =>
    new Reply(200, await sampleExamDocument(name), {
      'content-type': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
    })

export const sampleRoutes: Routes = {
  'GET /samples/exam-1.docx': sample('exam-1.docx'),
  'GET /samples/exam-2.docx': sample('exam-2.docx'),
}
