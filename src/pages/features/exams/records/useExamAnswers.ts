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

interface ReadTimes {
  /** From one read to the next, until all are done. */
  gapMs: number
  reads?: number
  /** An additional read this soon after the first. */
  soonMs?: number
}

export function useExamAnswers(examUid: string, { gapMs, reads = Infinity, soonMs }: ReadTimes) {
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
    const soon = soonMs === undefined ? undefined : setTimeout(read, soonMs)
    void read()
    return () => {
      isShown = false
      clearInterval(timer)
      clearTimeout(soon)
    }
  }, [examUid, gapMs, reads, soonMs])
  return { answers, hasFailed }
}
