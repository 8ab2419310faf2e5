import type { ServiceId } from '../di/container'

/** A handle on the running SDK for its developers. */
export interface IDebugToolService {
  init(options: { debug: boolean }): void
}
export const IDebugToolService: ServiceId<IDebugToolService> = Symbol('IDebugToolService')
