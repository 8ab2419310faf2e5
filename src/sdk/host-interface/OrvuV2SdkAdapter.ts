import { get } from 'lodash-es'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ILogService, LoggerName, type Logger } from '../kernel/ids/ILogService'
import { V2EventAdapter, type HostCallback } from './V2EventAdapter'

/** The root of the interface that older hosts call. */
export interface IOrvuV2SDK {
  on(eventName: string, callback: HostCallback): void
  off(eventName: string, callback: HostCallback): void
  startRecord(): void
  endRecord(): void
  cancelRecord(): void
}
export const IOrvuV2SDK: ServiceId<IOrvuV2SDK> = Symbol('IOrvuV2SDK')

@injectable()
export class OrvuV2SdkAdapter implements IOrvuV2SDK {
  private eventAdapter = new V2EventAdapter()
  private logger: Logger

  constructor(
    @inject(ILogService) logService: ILogService,
    @inject(IHistoryService) private historyService: IHistoryService,
  ) {
    this.logger = logService.getLogger(LoggerName.ORVU_V2_SDK_ADAPTER)
  }

  on(eventName: string, callback: HostCallback) {
    this.eventAdapter.on(eventName, callback)
  }

  off(eventName: string, callback: HostCallback) {
    this.eventAdapter.off(eventName, callback)
  }

  startRecord() {
    this.historyService.startRecord()
  }

  endRecord() {
    this.historyService.endRecord()
  }

  cancelRecord() {
    this.historyService.cancelRecord()
  }

  // Hosts may still call these; nothing serves them any more.

  getSupportFont() {
    this.warn()
  }

  getFontFamilyAliasList() {
    this.warn()
  }

  destroy() {
    this.warn()
  }

  sendAction() {
    this.warn()
  }

  private warn() {
    this.logger.warn('Method not implemented.')
  }
}

/** Lets a host read members by path, such as "editor.element.Topic". A path that breaks off gives nothing. */
export function withPaths<Root extends object>(root: Root): Root {
  return new Proxy(root, {
    get: (target, key) => (typeof key === 'string' ? get(target, key) : Reflect.get(target, key)),
  })
}
