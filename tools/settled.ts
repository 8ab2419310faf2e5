// Fake timers leave it alone.
const { requestIdleCallback } = window

/**
 * When the page has nothing left to do, or after a second of work. What it shows listens only once its effects have run,
 * which a busy machine puts off.
 */
export const settled = () => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 1000 }))
