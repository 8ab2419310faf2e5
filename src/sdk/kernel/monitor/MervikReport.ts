/*
 * Queues analytics events and sends them as one request five seconds after the first of them, or
 * at once when the page is hidden. Both ways end in sendRequest, which adds the app id and the
 * common properties; reportSync goes there directly and passes the queue by.
 */
import { analyticsUrl, sendAnalytics, type AnalyticsEvent } from './analyticsRequest'

type Params = Record<string, unknown>

const CACHE_TIME = 5000
const REPORT_PATH = '/agent/api/web/v2/report'

export interface MervikReportOptions {
  publicProps: Params
  appId: string
  mervikUrl?: string
}

/** Sends events in batches, and what is left when the page goes away. */
export class MervikReport {
  private queue: AnalyticsEvent[] = []
  private timer?: ReturnType<typeof setTimeout>
  private options: Required<MervikReportOptions>

  constructor({ publicProps, appId, mervikUrl = REPORT_PATH }: MervikReportOptions) {
    this.options = { publicProps, appId, mervikUrl }
    window.addEventListener('pagehide', () => this.sendAllReoprtData())
  }

  report(eventCode: string, params: Params = {}) {
    if (!eventCode) return
    this.queue.push({ $code: eventCode, $ts: Date.now(), ...params })
    this.timer ??= setTimeout(() => this.sendAllReoprtData(), CACHE_TIME)
  }

  /** One event, or a list of them with their parameters in the same order. */
  reportSync(eventCode: string | string[], params: Params | Params[] = {}) {
    // A single record serves the first code only: ['a', 'b'] with {x: 1} gives x to a, and b gets
    // just its code and time.
    const allParams = [params].flat()
    this.sendRequest([eventCode].flat().map(($code, index) => ({ $code, $ts: Date.now(), ...allParams[index] })))
  }

  sendAllReoprtData(onSent?: () => void) {
    clearTimeout(this.timer)
    // Without this the ??= in report would never start another timer.
    this.timer = undefined
    const events = this.queue
    this.queue = []
    try {
      if (events.length > 0) this.sendRequest(events)
    } catch {
      this.queue.push(...events)
    }
    onSent?.()
  }

  sendRequest(events: AnalyticsEvent[]) {
    const { mervikUrl, appId, publicProps } = this.options
    sendAnalytics(analyticsUrl(mervikUrl, appId, { $cp: publicProps, $sp: events }))
  }
}
