/**
 * Devices have the same uids in the next class of a room. What was asked for one class must not reach the next, so
 * whoever waits for an answer follows the class first and asks again before it writes.
 */
export class ClassRun {
  private number = 0

  /** Gives the question whether the class of now still runs. */
  follow(): () => boolean {
    const { number } = this
    return () => number === this.number
  }

  end() {
    this.number++
  }
}
