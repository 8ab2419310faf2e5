import type { ServiceId } from '../di/container'

/** A file of shared material that the courseware service already keeps. */
export interface PublicResource {
  /** Chosen by the element that inserts the material. */
  businessKey: string
  fileHash: string
  fileKey: string
  fileSize: number
  extname: string
  url: string
  originUrl: string
  miniUrl: string
  [field: string]: unknown
}

export type RecordedResource = Pick<PublicResource, 'businessKey' | 'fileHash'> & Partial<PublicResource>

/** Spares uploading shared material twice. */
export interface IPublicResourceService {
  getResources(businessKeys: string[]): Promise<PublicResource[]>
  /** Say what was inserted for keys that `getResources` didn't know. */
  recordResources(resources: RecordedResource[]): void
  saveResources(resources: PublicResource[]): Promise<void>
  saveResourcesByReference(): Promise<void>
}
export const IPublicResourceService: ServiceId<IPublicResourceService> = Symbol('IPublicResourceService')
