type Priority = 'user-visible' | 'background'

interface TaskScheduler {
  postTask(task: () => void, options: { priority: Priority }): Promise<void>
}

function nextTask(priority: Priority): Promise<void> {
  const { scheduler } = globalThis as { scheduler?: Partial<TaskScheduler> }
  return new Promise((resolve) => {
    // Timers that follow each other are held back by 4 ms each.
    if (scheduler?.postTask) void scheduler.postTask(resolve, { priority })
    else setTimeout(resolve)
  })
}

const lastTasks: Partial<Record<Priority, Promise<void>>> = {}

/**
 * Waits for a task of the event loop that the caller has for itself. Whoever asks gets one in turn, and the page can draw
 * in between. What runs in the background lets everything else go first.
 */
export function ownTask(priority: Priority = 'user-visible'): Promise<void> {
  return (lastTasks[priority] = (lastTasks[priority] ?? Promise.resolve()).then(() => nextTask(priority)))
}
