/*
 * Measures how much main-thread time the dialog spends on an update while a thousand uploads are
 * listed. The records are loaded and drawn first; then batches of changed records go to the
 * registered listeners at a steady pace, and the busy time is read before and after. The
 * difference is divided by the number of updates.
 */
import { test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { AccDownloadClient, AccUploadClient } from '@pages/channels'
import { draw } from '@pages/ui-kit/testing/draw'
import { ThemeProvider } from '@pages/ui-kit/theme/ThemeProvider'
import type { TransferListener } from '@shared/channels/transfers'
import { FileTransferStatus } from '@shared/transfer-record'
import { report } from '../../../../../tools/benchmark'
import { useTransferRecordAutoSync } from '../sync/useTransferRecordAutoSync'
import { upload } from '../testing/testTransfers'
import { TransferRecordModal } from './TransferRecordModal'

/**
 * Spread over 10 updates a second, this makes batches of 20 records.
 */
const pushesPerSecond = 200
/** The desktop side collects what the driver pushes. */
const updatesPerSecond = 10
const seconds = 4

function Page() {
  useTransferRecordAutoSync()
  return <TransferRecordModal onClose={() => {}} />
}

/**
 * The metric is a running total in seconds, so only the difference of two readings means anything.
 * Thread ticks count processor time, which leaves out the pauses between updates.
 */
async function busyMs() {
  await cdp().send('Performance.enable', { timeDomain: 'threadTicks' })
  const { metrics } = await cdp().send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
}
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

test('a thousand uploads that move', async (context) => {
  const count = 1000
  const records = Array.from({ length: count }, (_, index) =>
    upload(`${index}.mp4`, { status: FileTransferStatus.ing, totalSize: 1000, transferSize: 0 }),
  )
  // Keeps every listener, as more than one may register, and each has to hear of an update.
  const listeners: TransferListener[] = []
  vi.spyOn(AccUploadClient, 'listRecords').mockResolvedValue(records)
  vi.spyOn(AccUploadClient, 'listFinishRecords').mockResolvedValue([])
  vi.spyOn(AccUploadClient, 'onUpdate').mockImplementation((listener) => {
    listeners.push(listener)
    return () => {}
  })
  vi.spyOn(AccDownloadClient, 'listRecords').mockResolvedValue([])
  vi.spyOn(AccDownloadClient, 'listFinishRecords').mockResolvedValue([])
  draw(
    <ThemeProvider>
      <Page />
    </ThemeProvider>,
  )
  // Lets loading and the first drawing settle, so that they don't count towards the updates.
  await wait(1000)

  const before = await busyMs()
  const perUpdate = pushesPerSecond / updatesPerSecond
  for (let update = 0; update < seconds * updatesPerSecond; update++) {
    // Takes the next 20 records: 0 to 19 first, 780 to 799 in the last of 40 updates. The
    // remainder matters only if the settings above reach past 1,000.
    const moved = Array.from({ length: perUpdate }, (_, index) => records[(update * perUpdate + index) % count])
    // They come from another process, so every one is a new object.
    const changed = moved.map((record) => ({ ...structuredClone(record), transferSize: update * 20 }))
    for (const listener of listeners) listener('update', changed)
    await wait(1000 / updatesPerSecond)
  }
  const spent = (await busyMs()) - before
  vi.restoreAllMocks()
  // The spent time is divided by 4 seconds and 10 updates a second, so 400 ms in all would be 10
  // ms each. The floor is one frame at 60 a second, about 16.7 ms.
  report(context, {
    name: 'one of ten updates a second among 1,000 uploads',
    figure: spent / seconds / updatesPerSecond,
    floor: 1000 / 60,
    unit: 'ms',
  })
})
