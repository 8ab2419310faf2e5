import { expect, test } from 'vitest'
import { PaintWorker } from './PaintWorker'
import type { PaintWorkerAnswer, PaintWorkerMessage } from './PaintWorkerMessage'

const data: PaintWorkerMessage = { paint: { type: 'process_data', operate: 'update', objs: [] } }
const erase: PaintWorkerMessage = { paint: { type: 'process_move', erasePath: [] } }

test('the worker is free only when every message is answered, also those sent in reply', () => {
  const thread = Object.assign(new EventTarget(), { postMessage() {}, terminate() {} })
  const answer = (answered: PaintWorkerAnswer) => thread.dispatchEvent(new MessageEvent('message', { data: answered }))
  const worker = new PaintWorker(() => thread as unknown as Worker)
  worker.initWorker()
  worker.startListener({
    onAnswer: ({ type }) => type === 'process_move' && worker.postMessageToWorker(data),
    onRestart() {},
  })

  worker.postMessageToWorker(data)
  worker.postMessageToWorker(erase)
  const states = (['process_data', 'process_move', 'process_data'] as const).map((type) => {
    answer({ type, paint: { productData: [] } } as unknown as PaintWorkerAnswer)
    return worker.getStatus()
  })
  expect(states).toEqual(['processing', 'processing', 'free'])
})
