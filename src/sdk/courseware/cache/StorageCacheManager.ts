import type { IBlobManager } from '../../kernel/ids/IBlobManager'
import type { IDbManager } from '../../kernel/ids/IDbManager'
import type { CompoundDocument, StorageModel } from '../../kernel/ids/IStorageService'
import { isBlobUrl } from '../../kernel/utils/addresses'
import { nextIdleMoment } from '../thumbnails/nextIdleMoment'

const COURSEWARE = 'COURSEWARE'
const FILE = 'FILE'
const MODEL_JSON = 'MODEL_JSON'

interface StoredCopy {
  data: StorageModel
  version: number
}

/** Records of a version that the service has, so that it need not be parsed again. */
export interface SavedCopy extends StoredCopy {
  /** The SDK that made the records. */
  transformVersion: string
}

/** Edits that could not be pushed. `localVersion` is one above the version that they change. */
interface UnsavedCopy extends StoredCopy {
  localVersion: number
}

interface UnsavedDocument extends Omit<UnsavedCopy, 'data'>, Pick<UnsavedCourseware, 'isRenamed'> {
  data: CompoundDocument
}

export interface UnsavedCourseware {
  document: CompoundDocument
  model: StorageModel
  /** The name in the document was typed here, so it is worth keeping without any edited page. */
  isRenamed?: boolean
}

/** Each courseware has its own bytes, because they go when its edits are sent. */
const fileKey = (cid: string, hash: string) => `${cid}/${hash}`

const copyOf = (model: StorageModel): StorageModel => ({ ...model, slides: [...model.slides] })

/** Keeps copies of the open courseware on this machine. There is one of each courseware, saved or unsaved. */
export class StorageCacheManager {
  version?: number
  transformVersion?: string
  /** Set while there is an unsaved copy. */
  localVersion?: number
  private unsaved?: UnsavedCourseware
  /** Saved copies that wait for the page to have time, by courseware. */
  private waiting = new Map<string, SavedCopy>()

  constructor(
    private dbManager: IDbManager,
    private blobManager: IBlobManager,
  ) {}

  isEmpty() {
    return !this.unsaved
  }

  getUnsaved() {
    return this.unsaved
  }

  /** Another courseware is about to open. What is stored stays. */
  forget() {
    this.unsaved = undefined
    this.version = this.transformVersion = this.localVersion = undefined
  }

  cacheUnsaved({ document, model, isRenamed }: UnsavedCourseware) {
    this.clearUnsavedCache()
    const { cid, version } = document
    const localVersion = version + 1
    this.unsaved = { document: { ...document, files: [...document.files] }, model: copyOf(model), isRenamed }
    Object.assign(this, { version, localVersion })
    this.waiting.delete(cid)

    this.dbManager.set(COURSEWARE, cid, { version, localVersion, isRenamed, data: this.unsaved.document })
    for (const { hash } of document.files) this.dbManager.set(FILE, fileKey(cid, hash), this.blobManager.getBlob(hash))
    this.dbManager.set(MODEL_JSON, cid, { data: this.unsaved.model, version, localVersion })
  }

  clearUnsavedCache() {
    if (!this.unsaved) return
    const { cid, files } = this.unsaved.document
    this.dbManager.remove(COURSEWARE, cid)
    for (const { hash } of files) this.dbManager.remove(FILE, fileKey(cid, hash))
    this.dbManager.remove(MODEL_JSON, cid)
    this.unsaved = undefined
    this.localVersion = undefined
  }

  /** Whether a courseware has edits on this machine, loaded or not. */
  async hasStoredEdits(cid: string): Promise<boolean> {
    const stored = await this.dbManager.get<UnsavedCopy>(COURSEWARE, cid)
    return Boolean(stored?.localVersion)
  }

  /** Copying a large courseware into the store holds the page up, so it waits until nothing else happens. */
  updateSavedCache(model: StorageModel, cid: string | undefined, version: number, transformVersion: string) {
    this.clearUnsavedCache()
    Object.assign(this, { version, transformVersion })
    if (!cid) return
    // Edits that never were loaded are outdated now.
    this.dbManager.remove(COURSEWARE, cid)
    this.waiting.delete(cid)
    // The next time the slide may come as it should.
    if (model.slides.some((slide) => !slide || slide._isUnread)) return
    const copy = { data: copyOf(model), version, transformVersion }
    this.waiting.set(cid, copy)
    void nextIdleMoment().then(() => {
      if (this.waiting.get(cid) !== copy) return
      this.waiting.delete(cid)
      this.dbManager.set(MODEL_JSON, cid, copy)
    })
  }

  /** Without an expected version, any will do. */
  async loadUnsavedCache(cid: string, expectedVersion?: number) {
    try {
      const document = await this.dbManager.get<UnsavedDocument>(COURSEWARE, cid)
      const model = await this.dbManager.get<UnsavedCopy>(MODEL_JSON, cid)
      if (!document || !model) return
      const { version, localVersion, isRenamed, data } = document
      if (!(localVersion > version) || model.localVersion !== localVersion || model.version !== version) return
      if (expectedVersion && version !== expectedVersion) return
      const isNameAlone = isRenamed && !data.files.some(({ url }) => isBlobUrl(url))
      if (!isNameAlone && !(await this.loadBlobFile(data))) return
      this.unsaved = { document: data, model: model.data, isRenamed }
      Object.assign(this, { version, localVersion })
    } catch {
      // Without its copy the courseware opens as the service has it.
    }
  }

  async loadSavedCache(cid: string, version: number, transformVersion: string): Promise<SavedCopy | undefined> {
    try {
      const copy = await this.dbManager.get<SavedCopy>(MODEL_JSON, cid)
      if (copy?.version !== version || copy.transformVersion !== transformVersion) return undefined
      Object.assign(this, { version, transformVersion })
      return copy
    } catch {
      // It is parsed again.
      return undefined
    }
  }

  /** Gives local files an address in this page. False when a part is missing, or when there are none. */
  async loadBlobFile(document: CompoundDocument): Promise<boolean> {
    const files = document.files.filter(({ url }) => isBlobUrl(url))
    const blobs = await Promise.all(
      files.map(({ hash }) => this.dbManager.get<Blob>(FILE, fileKey(document.cid, hash))),
    )
    // A picture whose bytes are gone doesn't keep the other edits away.
    if (files.length === 0 || files.some(({ path }, index) => !blobs[index] && path.endsWith('.xml'))) return false
    for (const [index, file] of files.entries()) {
      const blob = blobs[index]
      if (blob) file.url = (await this.blobManager.addBlob(blob, file.hash)).url
    }
    return true
  }
}
