/** Failures without a connection in between that cost the storage driver its process. */
const patience = 5

/** Decides when a storage driver that doesn't answer is started anew. */
export class RestartPolicy {
  private failures = 0
  private restarts = 0

  opened() {
    this.failures = 0
  }

  /** Time until the restart, or nothing while another attempt to connect is enough. */
  failed(): number | undefined {
    if (++this.failures < patience) return undefined
    return this.restarts <= 10 ? 5000 : 5000 * this.restarts
  }

  restarted() {
    this.restarts++
    this.failures = 0
  }

  reset() {
    this.restarts = 0
    this.failures = 0
  }
}
