/*
 * Collects usage events and sends a batch as one signed request, five seconds after its first
 * event. init must come first, with an app id, an address and enable left on; until then events
 * are dropped, not kept. reportSync skips the queue but passes the same check.
 */
import type { AnalyticsReport } from '../config/SdkConfig'
import { analyticsUrl, sendAnalytics, setAnalyticsSignature, type AnalyticsEvent } from './analyticsRequest'

type Params = Record<string, unknown>

/** Tells the maker how the SDK is used, a few seconds' events at a time. */
class MervikReporter {
  private _hasInit = false
  private timer?: ReturnType<typeof setTimeout>
  private readonly CACHE_TIME = 5000
  private tracksQueue: AnalyticsEvent[] = []
  private settings: Required<Omit<AnalyticsReport, 'signature'>> = {
    appId: '',
    reportUrl: '',
    enable: false,
    publicProps: {},
  }

  init({ appId = '', reportUrl = '', enable = true, publicProps = {}, signature }: AnalyticsReport) {
    this.settings = { appId, reportUrl, enable, publicProps }
    // The pair is shared by the whole page, so other senders sign with it from now on.
    if (signature) setAnalyticsSignature(signature)
    this._hasInit = true
  }

  report(eventCode: string, params: Params = {}) {
    if (!this.isReady()) return
    this.tracksQueue.push(eventOf(eventCode, params))
    if (!this.timer) this.timer = setTimeout(() => this.sendQueue(), this.CACHE_TIME)
  }

  reportSync(eventCode: string, params: Params = {}) {
    if (this.isReady()) this.send([eventOf(eventCode, params)])
  }

  private isReady() {
    const { enable, appId, reportUrl } = this.settings
    return this._hasInit && enable && appId !== '' && reportUrl !== ''
  }

  private sendQueue() {
    // Cleared before sending, so that the next event can start a timer even when this send throws.
    this.timer = undefined
    const events = this.tracksQueue
    this.tracksQueue = []
    try {
      this.send(events)
    } catch {
      // They go with the next batch.
      this.tracksQueue.push(...events)
    }
  }

  private send(events: AnalyticsEvent[]) {
    // Read at sending time, so events queued before another init go out with the newer settings.
    const { reportUrl, appId, publicProps } = this.settings
    sendAnalytics(analyticsUrl(reportUrl, appId, { $cp: publicProps, $sp: events }))
  }
}

function eventOf(eventCode: string, params: Params): AnalyticsEvent {
  if (!eventCode) throw new Error('eventCode is required for analytics report.')
  return { $code: eventCode, $ts: Date.now(), ...params }
}

export const mervikReporter = new MervikReporter()
