import { throttle } from 'lodash-es'
import { useEffect, useState } from 'react'
import { IotClient } from '@pages/channels'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { buildLessonResults, type LessonActivityResult, type LessonAnswer } from './lessonResults'

/** While a class answers, the cloud tells of every student who is done. */
const fetchIntervalMs = 5000

/** The answers that have come in since. */
export function useLessonActivityResult() {
  const [activityResult, setActivityResult] = useState<LessonActivityResult[]>([])
  useEffect(() => {
    let isShown = true
    const fetchResult = throttle(async (questUid: string) => {
      const path = '/quendal-gateway/teaching/vx/class/activity/v1/result'
      const options = { expects: 'list', isBackground: true } as const
      const answers = await GatewayClient.get<LessonAnswer[]>(path, { questUid }, options).catch(() => undefined)
      if (!isShown) return
      // Nobody may be left to tell of another answer.
      if (!answers) return void setTimeout(() => isShown && fetchResult(questUid), fetchIntervalMs)
      setActivityResult(buildLessonResults(answers, GlobalStore.get().inClassInfo?.students ?? []))
    }, fetchIntervalMs)
    const stopListening = IotClient.onPull(
      'thing.service.completeClassActivityNotice',
      ({ questUid }: { questUid: string }) => void fetchResult(questUid),
    )
    return () => {
      isShown = false
      fetchResult.cancel()
      stopListening()
    }
  }, [])
  return { activityResult }
}
