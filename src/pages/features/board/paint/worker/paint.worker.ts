import type { PaintWorkerMessage } from './PaintWorkerMessage'
import { PaintWorkerTasks } from './PaintWorkerTasks'

const tasks = new PaintWorkerTasks()

addEventListener('message', ({ data }: MessageEvent<PaintWorkerMessage>) => postMessage(tasks.answer(data)))
