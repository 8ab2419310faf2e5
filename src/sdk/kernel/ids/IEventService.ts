import type { ServiceId } from '../di/container'

// Each name has arguments of its own.
// oxlint-disable-next-line typescript/no-explicit-any
type BusListener = (...args: any[]) => void

/** Named events that hosts hear too. */
export interface IEventService {
  on(name: string, listener: BusListener): this
  off(name: string, listener: BusListener): this
  emit(name: string, ...args: unknown[]): void
}
export const IEventService: ServiceId<IEventService> = Symbol.for('IEventService')
