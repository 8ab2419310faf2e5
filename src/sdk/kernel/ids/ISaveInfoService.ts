import type { SaveRecord } from '../base/SaveRecord'
import type { ServiceId } from '../di/container'
import type { IReferenceManager, ResourceLink } from './IReferenceManager'

/** Which parser wins when a scope has one of the same name. */
export const MatchPolicy = { CommonFirst: 'CommonFirst', ScopeFirst: 'ScopeFirst' } as const
export type MatchPolicy = keyof typeof MatchPolicy

export interface LookupOptions {
  /** An element type, whose own parsers are looked up too. */
  scopeName?: string
  /** The common parser first, unless said otherwise. */
  matchPolicy?: MatchPolicy
}

/** The resource links of one slide. */
export interface SlideUriRegistry {
  uriList: Map<string, ResourceLink>
  /** Links whose id the reference table doesn't know. */
  unknownUriList: Map<string, SaveRecord>
  add(key: string, link: ResourceLink): void
  recordUnknown(id: string, link: SaveRecord): void
  clear(): void
}

/** The tables that parsers look things up in. */
export interface ParseService {
  saveInfo: ISaveInfoService
  referenceManager: IReferenceManager
  slideReferenceManager?: SlideUriRegistry
  /** Spelled as separately built components expect it. */
  slidesReferenceManger?: {
    get(slideId: string): SlideUriRegistry
    getAll(): Map<string, SlideUriRegistry>
    delete(slideId: string): void
  }
}

/** What travels through all parsers while a part of the courseware is read or written. */
export interface ParseOptions extends LookupOptions {
  parseService?: ParseService
  /** Hears of each element that can't be written. */
  onUnwritten?(element: SaveRecord, error: unknown): void
  [option: string]: unknown
}

/** A class with static operations, between the stored form of one kind of record and the record. */
export interface SaveInfoParserClass {
  saveName: string
  /** The written form is {Kind: form} already. */
  isSelfNamed?: boolean
  // Every kind of record has a stored form of its own.
  /* oxlint-disable typescript/no-explicit-any */
  parse?(node: any, options?: ParseOptions): any
  deparse(record: any, options?: ParseOptions): any
  validate?(record: any): void
  /** Runs `validate` where records are checked at all. */
  validateInner?(record: any): void
  /* oxlint-enable typescript/no-explicit-any */
}

/** The parsers of the courseware file by the name of their record. */
export interface ISaveInfoService {
  register(parser: SaveInfoParserClass, scopeName?: string): void
  get(kind: string, options?: LookupOptions): SaveInfoParserClass | undefined
}
export const ISaveInfoService: ServiceId<ISaveInfoService> = Symbol('ISaveInfoService')
