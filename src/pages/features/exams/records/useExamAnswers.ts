import { useEffect, useState } from 'react'
import { GatewayClient } from '@pages/gateway'

/** How a student does in an exam. */
export interface StudentExamAnswer {
  studentInfo: { studentUid: string; studentCode: string; studentName: string; className: string }
  /** `powerStatus`: the device is connected. */
  deviceInfo: { ipAddress: string; powerStatus: boolean }
  /** A score of -1 takes no rank. */
  studentExamInfo: { answeredNum: number; quesNum: number; correctScore: number }
}

const getExamAnswerInfo = (examUid: string) =>
  GatewayClient.get<StudentExamAnswer[]>(
    `/quendal-gateway/teaching/exam/v1/exam/${examUid}/student/answer/info`,
    null,
    { expects: 'list', isBackground: true },
  )

/** The answers now, and read again after each gap until all reads are done. */
export function useExamAnswers(examUid: string, { gapMs, reads = Infinity }: { gapMs: number; reads?: number }) {
  const [answers, setAnswers] = useState<StudentExamAnswer[]>([])
  const [hasFailed, setFailed] = useState(false)
  useEffect(() => {
    let isShown = true
    let readsLeft = reads
    async function read() {
      if (--readsLeft === 0) clearInterval(timer)
      try {
        const next = await getExamAnswerInfo(examUid)
        if (!isShown) return
        setAnswers(next)
        setFailed(false)
      } catch {
        if (isShown) setFailed(true)
      }
    }
    const timer = setInterval(read, gapMs)
    void read()
    return () => {
      isShown = false
      clearInterval(timer)
    }
  }, [examUid, gapMs, reads])
  return { answers, hasFailed }
}
