import { afterEach, expect, test, vi } from 'vitest'
import { GatewayClient } from '@pages/gateway'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { ExamsRating } from './ExamsRating'
import { examRatingStore } from './examRatingStore'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  examRatingStore.get().clear()
})

const shows = (text: string) => vi.waitFor(() => expect(document.body.textContent).toContain(text))

test('a past exam opens on its scores, which are read three times', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const exam = { examUid: 'e-1', examName: '小测', startTime: 0, endTime: 60 }
  const row = {
    studentInfo: { studentUid: 's-1', studentName: '陈一诺' },
    deviceInfo: {},
    studentExamInfo: { correctScore: 90 },
  }
  const get = vi.spyOn(GatewayClient, 'get').mockResolvedValueOnce([exam])
  draw(<ExamsRating />)
  await shows('已考人数0人')

  get.mockRejectedValueOnce(new Error('offline')).mockResolvedValue([row])
  click('查 看')
  await shows('加载失败')
  vi.advanceTimersByTime(30_000)
  await shows('陈一诺')
  const reads = get.mock.calls.filter(([path]) => path.includes('/exam/e-1/'))
  expect(reads).toHaveLength(3)
})
