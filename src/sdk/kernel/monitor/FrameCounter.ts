/** Counts animation frames, the first at once. */
export class FrameCounter {
  private frames = 1
  private since = performance.now()
  private request = requestAnimationFrame(this.count.bind(this))

  private count() {
    this.frames++
    this.request = requestAnimationFrame(this.count.bind(this))
  }

  /** Starts the time anew; the frames go on. */
  restartTime() {
    this.since = performance.now()
  }

  /** Frames per second. */
  stop(): number {
    cancelAnimationFrame(this.request)
    return (this.frames / (performance.now() - this.since)) * 1000
  }
}
