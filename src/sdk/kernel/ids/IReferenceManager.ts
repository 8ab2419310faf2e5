import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'

/** A resource that the courseware uses. */
export interface ReferenceItem {
  /** Uses since the last reset; 0 means that the file doesn't need it any more. */
  counter: number
  url: string
  hash: string
  /** What "id://" links carry. */
  referenceId: string
  /** Path in the package. */
  targetPath: string
  size: number
  extension?: string
  name?: string
  originUrl?: string
  miniUrl?: string
}

/** A link from a record to a resource: on the web, or still only on this machine. */
export interface ResourceLink extends SaveRecord {
  _type: 'HttpUri' | 'BlobUri'
  url: string
  hash?: string
  _originRefId?: string
  _extraInfo?: { extension?: string; size?: number }
}

/** The resources of the opened courseware. */
export interface IReferenceManager {
  readonly references: ReferenceItem[]
  readonly deletedReferences: ReferenceItem[]
  readonly targetPath: string
  addReferences(items: ReferenceItem[]): void
  /** Gives the id for "id://" links. */
  add(link: ResourceLink): string
  addReferenceCounter(link: ResourceLink): boolean
  load(items: ReferenceItem[]): void
  clear(): void
  reset(): void
  getUrlByHash(hash: string): string
  getUrlById(referenceId: string): string
  getReferenceById(referenceId: string): ReferenceItem | undefined
  getReferenceByHash(hash: string): ReferenceItem | undefined
  getReferenceByUrl(url: string): ReferenceItem | undefined
}
export const IReferenceManager: ServiceId<IReferenceManager> = Symbol('IReferenceManager')
