import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'
import type { CompoundDocument } from './IStorageService'

export enum CoursewareComponentType {
  Unknown = -2,
  AllType = -1,
  Activity = 1,
  Shape = 2,
  ClassicalWork = 3,
}

export interface NewCoursewareComponent {
  componentName: string
  componentType: CoursewareComponentType
  extraInfo?: unknown
  /** The component to replace; empty for a new one. */
  componentId?: string
  slides?: SaveRecord[]
}

export type OpenedCoursewareComponent =
  | {
      isSuccess: true
      document: CompoundDocument
      storageModel: { document: SaveRecord; reference: SaveRecord; slides: SaveRecord[] }
    }
  | { isSuccess: false; error: unknown }

/** Small coursewares that elements keep their reusable content in. Neither operation ever rejects. */
export interface ICoursewareComponentService {
  open(uid: string): Promise<OpenedCoursewareComponent>
  create(component: NewCoursewareComponent): Promise<{ isSuccess: boolean; uid: string; error?: unknown }>
}
export const ICoursewareComponentService: ServiceId<ICoursewareComponentService> = Symbol('ICoursewareComponentService')
