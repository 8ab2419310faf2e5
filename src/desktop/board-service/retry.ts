/** Tries once, and up to `times` more, waiting twice as long before each. Fails like the last try. */
export async function retry<T>(attempt: () => Promise<T>, times: number, waitMs: number): Promise<T> {
  try {
    return await attempt()
  } catch (error) {
    if (times === 0) throw error
    await new Promise((resolve) => setTimeout(resolve, waitMs))
    return retry(attempt, times - 1, waitMs * 2)
  }
}
