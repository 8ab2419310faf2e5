import type { RefObject } from 'react'
import type { ServiceId } from '../di/container'

/** The DOM nodes of mounted views, by id. */
export interface IRefContainer {
  getRef(id: string): RefObject<HTMLElement> | undefined
  saveRef(id: string, ref: RefObject<HTMLElement>): boolean
  removeRef(id: string): void
}
export const IRefContainer: ServiceId<IRefContainer> = Symbol('IRefContainer')
