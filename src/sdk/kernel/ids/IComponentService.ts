import type { ServiceId } from '../di/container'
import type { ComponentDescriptor } from './ComponentDescriptor'

/** Stands in for types that nobody registered. */
export const DEFAULT_COMPONENT = 'Default'

/** The component types by name: the stage, the slides and every element type. */
export interface IComponentService {
  /** The type's descriptor, or that of "Default". */
  getComponent(type: string): Promise<ComponentDescriptor>
  isCompExist(type: string): boolean
  /** No fallback to "Default". */
  getComponentSync(type: string): ComponentDescriptor | undefined
  getDefaultComponent(): ComponentDescriptor | undefined
  getAllComponentsSync(): ComponentDescriptor[]
  getAllComponentName(): string[]
  setComponent(type: string, descriptor: ComponentDescriptor): void
  /** A new extension API of the type, or an empty record. Never throws. */
  use(type: string): object
}
export const IComponentService: ServiceId<IComponentService> = Symbol('IComponentService')
