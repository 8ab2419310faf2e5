/** Held while an activity waits for the devices, so that nobody changes it meanwhile. */
export class ActivityLock {
  private locked = false

  requestLock = () => !this.locked

  async hold<Result>(work: () => Promise<Result>): Promise<Result> {
    this.locked = true
    try {
      return await work()
    } finally {
      this.locked = false
    }
  }
}
