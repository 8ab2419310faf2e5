import type { ServiceId } from '../di/container'

/** A stored record: its own id and the model id of its slide. Slides have no `slideId`. */
export interface StoredId {
  dataId?: string
  slideId?: string
}

/** From the ids of the courseware file to model ids. */
export interface IModelIdService {
  get(id: StoredId): string | undefined
  set(id: StoredId, modelId: string): void
  clear(): void
}
export const IModelIdService: ServiceId<IModelIdService> = Symbol('IModelIdService')
