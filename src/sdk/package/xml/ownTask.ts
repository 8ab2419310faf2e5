interface TaskScheduler {
  postTask(task: () => void): Promise<void>
}

function nextTask(): Promise<void> {
  const { scheduler } = globalThis as { scheduler?: Partial<TaskScheduler> }
  return new Promise((resolve) => {
    // Timers that follow each other are held back by 4 ms each.
    if (scheduler?.postTask) void scheduler.postTask(resolve)
    else setTimeout(resolve)
  })
}

let lastTask = Promise.resolve()

/**
 * Waits for a task of the event loop that the caller has for itself. Whoever asks gets one in turn, and the page can draw
 * in between.
 */
export function ownTask(): Promise<void> {
  return (lastTask = lastTask.then(nextTask))
}
