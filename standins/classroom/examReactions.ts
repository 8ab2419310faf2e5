import type { StudentContext } from './studentReactions'

interface Question {
  correctAnswer: string
  optionDtos: { option: string }[]
}

interface ExamNotice {
  examsUid: string
  /** Seconds. */
  duration: number
}

/** Answers one question after the other until all are done or the cloud takes no more. */
async function takeExam({ examsUid, duration }: ExamNotice, { devices, teachingDeviceUid }: StudentContext) {
  const found = devices.find(teachingDeviceUid)
  if (!found?.seated || !devices.cloudUrl) return
  const { studentUid } = found.seated
  const exam = `${devices.cloudUrl}/student/exam/${examsUid}`
  const opened = await fetch(`${exam}?studentUid=${studentUid}`)
  if (!opened.ok) return
  const questions = (await opened.json()) as Question[]

  const seat = Number(found.device.seatCode)
  // Some are faster; with little time everybody hurries.
  const questionMs = Math.min(4000 + (seat % 4) * 1500, (duration * 1000) / (questions.length + 1))
  for (const [number, question] of questions.entries()) {
    await new Promise<void>((resolve) => devices.after(questionMs, resolve))
    if (!devices.isInClass(teachingDeviceUid)) return
    const body = JSON.stringify({ studentUid, question: number, answer: chooseOptions(question, number + seat) })
    const taken = await fetch(`${exam}/answer`, { method: 'POST', body })
    if (!taken.ok) return
  }
}

/** The demo students have learned well: they miss one question in four. */
function chooseOptions({ correctAnswer, optionDtos }: Question, luck: number): string[] {
  const right = JSON.parse(correctAnswer) as string[]
  if (luck % 4 !== 3) return right
  return optionDtos.flatMap(({ option }) => (right.includes(option) ? [] : option)).slice(0, 1)
}

export const examReactions: Record<string, (params: any, context: StudentContext) => void> = {
  // Without the cloud there is no exam to take.
  'student.exams.notifyStart': (notice, context) => void takeExam(notice, context).catch(() => {}),
}
