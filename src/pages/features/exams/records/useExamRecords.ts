import { useCallback, useEffect, useState } from 'react'
import { GatewayClient } from '@pages/gateway'
import type { ExamRecord } from './examRatingStore'

/** All exams so far; nothing while they are loading. */
export function useExamRecords() {
  const [resources, setResources] = useState<ExamRecord[]>()
  const [hasFailed, setFailed] = useState(false)
  const load = useCallback(
    () =>
      GatewayClient.get<ExamRecord[]>('/quendal-gateway/teaching/exam/v1/exam/all', null, { expects: 'list' }).then(
        setResources,
        () => setFailed(true),
      ),
    [],
  )
  useEffect(() => void load(), [load])
  return { resources, hasFailed, load }
}
