/** While a call is under way, further calls do nothing. */
export function oneAtATime<Args extends unknown[], Result>(run: (...args: Args) => Promise<Result>) {
  let isUnderWay = false
  return async (...args: Args): Promise<Result | undefined> => {
    if (isUnderWay) return
    isUnderWay = true
    try {
      return await run(...args)
    } finally {
      isUnderWay = false
    }
  }
}
