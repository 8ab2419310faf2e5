/** The answer, or a failure when it takes too long. */
export function withinTime<Answer>(answer: Promise<Answer>, limitMs: number): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`There was no answer within ${limitMs} ms.`)), limitMs)
    answer.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
