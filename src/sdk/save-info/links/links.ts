import type { ResourceLink } from '../../kernel/ids/IReferenceManager'

export const idPrefix = 'id://'
export const httpPrefixs = ['http://', 'https://'] as const
export const blobPrefix = 'blob:'
export const appPrefix = 'app://'

export const IdUriType = 'IdUri'
export const HttpUriType = 'HttpUri'
export const BlobUriType = 'BlobUri'
export const AppUriType = 'AppUri'

/** Kinds with a resource of the package behind them. */
export const ReferenceUriTypes: readonly string[] = [HttpUriType, BlobUriType]

export interface HttpUri extends ResourceLink {
  _type: 'HttpUri'
  /** Address of a reduced picture. */
  miniUrl?: string
  originUrl?: string
  name?: string
}

/** Bytes that no server has yet. */
export interface BlobUri extends ResourceLink {
  _type: 'BlobUri'
}

/** A link that leads nowhere in this courseware. */
export interface IdUri {
  _type: 'IdUri'
  /** Empty when the stored text wasn't an "id://" link. */
  id: string
  /** The whole stored text. */
  url: string
}

/** Into the resource pack that comes with the desktop application. */
export interface AppUri {
  _type: 'AppUri'
  url: string
  /** Empty when the pack's folder isn't on the web. */
  httpUrl?: string
}

export type Link = HttpUri | BlobUri | IdUri | AppUri
