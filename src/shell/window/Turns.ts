/** Lets one holder at a time pass, in the order of asking. */
export class Turns {
  private last = Promise.resolve()

  /** Resolves when the turn has come, with the function that ends it. Nobody holds a turn for longer than the time given. */
  async take(forMs: number): Promise<() => void> {
    let end!: () => void
    const mine = new Promise<void>((resolve) => (end = resolve))
    const earlier = this.last
    this.last = earlier.then(() => mine)
    await earlier
    const timer = setTimeout(end, forMs)
    return () => {
      clearTimeout(timer)
      end()
    }
  }
}
