/** Runs out after its time. Pauses don't count. */
export class Countdown {
  /**
   * Set only while a timeout is pending.
   */
  private running?: { timeout: ReturnType<typeof setTimeout>; startedAt: number }
  private remainingMs = 0
  private onEnd?: () => void

  /**
   * A stopped or finished countdown has no onEnd, so it doesn't count as paused.
   */
  get isPaused(): boolean {
    return !this.running && Boolean(this.onEnd)
  }

  /** Nothing while it is running already. */
  start(seconds: number, onEnd: () => void) {
    if (this.running) return
    this.remainingMs = seconds * 1000
    this.onEnd = onEnd
    this.resume()
  }

  pause() {
    if (!this.running) return
    clearTimeout(this.running.timeout)
    // Of 5 seconds paused after 2, 5000 - 2000 = 3000 ms are left for resume.
    this.remainingMs -= performance.now() - this.running.startedAt
    this.running = undefined
  }

  resume() {
    if (this.running || !this.onEnd) return
    this.running = { timeout: setTimeout(() => this.end(), this.remainingMs), startedAt: performance.now() }
  }

  stop() {
    clearTimeout(this.running?.timeout)
    this.running = undefined
    this.onEnd = undefined
  }

  private end() {
    const { onEnd } = this
    // Cleared before the call, so that onEnd may start this countdown again.
    this.stop()
    onEnd?.()
  }
}
