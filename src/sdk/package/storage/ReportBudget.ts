import { feMonitor, type MonitoredError } from '../../kernel/monitor/feMonitor'

const LIMIT = 5

/** A courseware that can't be saved fails at every try; a few reports tell enough. */
export class ReportBudget {
  left = LIMIT

  renew() {
    this.left = LIMIT
  }

  report(error: MonitoredError) {
    if (this.left <= 0) return
    this.left--
    feMonitor.pushError(error)
  }
}
