import type { Served } from '@shared/channels/channelContract'
import { type MervikCommands, mervikChannel } from '@shared/channels/mervik'
import type { Settings } from '@shared/settings'
import { serveChannel } from '../channels'
import { injectWsService, type WsService } from '../classroom-link'
import { injectIotService, type IotService } from '../iot'
import { injectSettings } from '../startup/desktopSettings'
import { injectSystemService, type SystemService } from '../system'

const eventsInReport = 5

/** Reports what teachers use, a few events at a time, with what is known of the machine. */
@injectWsService
@injectIotService
@injectSystemService
@injectSettings
export class MervikService implements Served<MervikCommands> {
  private readonly address: string
  private appId: string
  private commonProps: Record<string, unknown> = {}
  private queue: object[] = []

  constructor(
    ws: Pick<WsService, 'on'>,
    iot: Pick<IotService, 'onConnectStatus' | 'whenConnected'>,
    private readonly system: Pick<SystemService, 'getBoardInfo' | 'getComputerInfo'>,
    { servers, ids }: Pick<Settings, 'servers' | 'ids'>,
    /** Trials report each event at once. */
    private readonly isQuickUpload = ['dev', 'test'].includes(process.env.runmode ?? ''),
  ) {
    this.address = `${servers.analytics}/mervik/agent/api/app/v2/report`
    this.appId = ids.analytics
    serveChannel(mervikChannel, this)
    iot.onConnectStatus(({ deviceId, version = '' }) =>
      this.setCommonProps({ $tid: deviceId, assistant_version: version }),
    )
    void iot.whenConnected().then(() => this.askForMachine())
    ws.on('Message', (message) => {
      if (message?.method === 'sysinfo.systemInfo.push') this.setComputer(message.param)
    })
  }

  push(eventCode: string, properties: object = {}, sendNow = false) {
    if (!eventCode) return
    this.queue.push({ $code: eventCode, ...properties })
    if (this.queue.length % eventsInReport === 0 || this.isQuickUpload || sendNow) void this.send()
  }

  setCommonProps(properties: object) {
    this.commonProps = { ...this.commonProps, ...properties }
  }

  setAppId(appId: string) {
    this.appId = appId
  }

  private async send() {
    const events = this.queue
    this.queue = []
    try {
      const response = await fetch(this.address, {
        method: 'POST',
        headers: {
          'Content-Type': 'application/json',
          'X-Mervik-Appid': this.appId,
          'X-Mervik-Time': String(Date.now()),
        },
        body: JSON.stringify({ $cp: this.commonProps, $sp: events }),
      })
      if (!response.ok) throw new Error(`status ${response.status}`)
    } catch {
      // They go out with a later report.
      this.queue.push(...events)
    }
  }

  /** What can't be learnt now comes with the service's next news. */
  private askForMachine() {
    this.system.getBoardInfo().then(
      ({ boardProduct, boardBrand }) =>
        this.setCommonProps({ device_model: boardProduct, board_model: boardProduct, brand_name: boardBrand }),
      () => {},
    )
    this.system.getComputerInfo().then(
      (info) => this.setComputer(info),
      () => {},
    )
  }

  private setComputer(info: { mac?: string; operatingSystemName?: string; deviceId?: string } | null) {
    const { mac = '', operatingSystemName = '', deviceId = '' } = info ?? {}
    this.setCommonProps({ device_mac: mac, os_version: operatingSystemName, device_id: deviceId })
  }
}
