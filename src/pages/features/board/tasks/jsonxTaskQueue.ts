import { TaskQueue } from './TaskQueue'

/** For converting documents beside the page. Its worker hands every task back until there is a converter for it. */
export const jsonxTaskQueue = new TaskQueue(
  () => new Worker(new URL('./echo.worker.ts', import.meta.url), { type: 'module', name: 'Jsonx-Worker' }),
)
