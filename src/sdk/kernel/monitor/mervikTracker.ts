/*
 * Lets the embedding page set up an analytics client and passes its events on to a MervikReport.
 * init first asks the beforeInit hook, which may switch the tracker off or change the
 * configuration, then builds the reporter and announces the outcome with a window event. report
 * offers an event to beforeReport before handing it over.
 */
import { cloneDeep } from 'lodash-es'
import { dispatchWindowEvent } from '../utils/dispatchWindowEvent'
import { MervikReport } from './MervikReport'

type Params = Record<string, unknown>

export interface TrackerConfig {
  appId?: string
  userId?: string
  externalParams?: Params
  mervikUrl?: string
  lifecycle?: {
    /** False switches the tracker off; a record changes the configuration. */
    beforeInit?(): unknown
    /** False drops the event. */
    beforeReport?(event: { appId: string; name: string; reportProps: Params }): unknown
  }
}

/** An analytics client that whoever embeds the SDK may set up. Until then events go nowhere. */
class MervikTracker {
  private enable = false
  private commonProps: Params = {}
  private config: TrackerConfig = {}
  private reporter?: MervikReport

  async init(config: TrackerConfig) {
    // A copy, so that what beforeInit returns isn't written into the caller's object.
    this.config = { ...config }
    this.enable = true
    const change = await config.lifecycle?.beforeInit?.()
    if (change === false) this.enable = false
    else if (typeof change === 'object') Object.assign(this.config, change)

    const { appId = '', userId, externalParams, mervikUrl } = this.config
    this.commonProps = { ...(userId !== undefined && { userId }), ...externalParams }
    if (this.enable) this.reporter = new MervikReport({ appId, publicProps: this.commonProps, mervikUrl })
    dispatchWindowEvent('mervik-config-finish', {
      enable: this.enable,
      mervikAppId: appId,
      commonProps: cloneDeep(this.commonProps),
    })
  }

  report(name: string, properties: Params = {}) {
    const { appId, lifecycle } = this.config
    if (!this.enable || !appId) return
    // Put together for beforeReport only. The reporter already sends the common properties once
    // per request, so it gets just the event's own.
    const reportProps = { ...this.commonProps, ...properties }
    if (lifecycle?.beforeReport?.({ appId, name, reportProps }) === false) return
    this.reporter?.report(name, properties)
  }

  getUserInfo() {
    return this.commonProps
  }
}

export const mervikTracker = new MervikTracker()
