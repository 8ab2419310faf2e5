import type { IntervalTimer } from './WorkerTimer'

interface WatchedLink {
  ping(): void
  giveUp(): void
}

/** The heartbeat: shows the message centre that this client is there, and notices when the centre isn't. */
export class ExceptionHandle {
  private heartBeatTimer?: number
  /** When anything last arrived. */
  private latestPongTime = 0

  constructor(
    private readonly link: WatchedLink,
    private readonly timer: IntervalTimer,
  ) {}

  start(heartbeatSeconds: number) {
    this.stop()
    this.noteFrame()
    const intervalMs = heartbeatSeconds * 1000
    this.heartBeatTimer = this.timer.setInterval(() => {
      if (Date.now() - this.latestPongTime > 2 * intervalMs) this.link.giveUp()
      else this.link.ping()
    }, intervalMs)
  }

  stop() {
    if (this.heartBeatTimer !== undefined) this.timer.clearInterval(this.heartBeatTimer)
    this.heartBeatTimer = undefined
  }

  noteFrame() {
    this.latestPongTime = Date.now()
  }
}
