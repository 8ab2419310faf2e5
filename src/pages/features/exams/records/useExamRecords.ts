import { useEffect, useState } from 'react'
import { GatewayClient } from '@pages/gateway'
import type { ExamRecord } from './examRatingStore'

export function useExamRecords() {
  const [state, setState] = useState<{ resources: ExamRecord[]; loading: boolean }>({ resources: [], loading: true })
  useEffect(() => {
    const show = (resources: ExamRecord[]) => setState({ resources, loading: false })
    // The client tells the teacher of a failure.
    GatewayClient.get<ExamRecord[]>('/quendal-gateway/teaching/exam/v1/exam/all').then(show, () => show([]))
  }, [])
  return state
}
