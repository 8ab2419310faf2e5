import { injectable } from '../../kernel/di/container'
import type { IReferenceManager, ReferenceItem, ResourceLink } from '../../kernel/ids/IReferenceManager'

type HttpLink = ResourceLink & Pick<ReferenceItem, 'originUrl' | 'miniUrl' | 'name'>

@injectable()
export class ReferenceManager implements IReferenceManager {
  /** In the order of the Reference part. */
  private items: ReferenceItem[] = []
  /** The first item of each. */
  private byId = new Map<string, ReferenceItem>()
  private byHash = new Map<string, ReferenceItem>()

  readonly targetPath = 'Resources\\'

  get references() {
    return this.items.filter(({ counter }) => counter > 0)
  }

  get deletedReferences() {
    return this.items.filter(({ counter }) => counter <= 0)
  }

  addReferences(items: ReferenceItem[]) {
    for (const item of items) {
      // Relationships may lack an id; a link without one would lead nowhere.
      item.referenceId ||= item.hash
      const isPresent = this.byId.get(item.referenceId)?.hash === item.hash
      if (!isPresent) this.append(item)
    }
  }

  add(link: ResourceLink): string {
    const { hash = '', url, _extraInfo } = link
    const present = this.byHash.get(hash)
    if (present) {
      present.counter++
      return present.referenceId
    }
    if (!_extraInfo || !hash) throw new Error(`The resource ${url} can't be stored: its size or hash is unknown.`)
    const { extension, size = 0 } = _extraInfo
    const targetPath = this.targetPath + hash + (extension ?? '')
    const item: ReferenceItem = { counter: 1, url, hash, referenceId: hash, targetPath, size, extension }
    if (link._type === 'HttpUri') {
      const { originUrl, miniUrl, name } = link as HttpLink
      Object.assign(item, { originUrl, miniUrl }, name && { name })
    }
    this.append(item)
    return hash
  }

  /** The id comes first: several ids may stand for equal bytes, and links to each of them must go on working. */
  addReferenceCounter({ _originRefId, hash }: ResourceLink): boolean {
    const item = this.byId.get(_originRefId ?? '') ?? this.byHash.get(hash ?? '')
    if (item) item.counter++
    return item !== undefined
  }

  load(items: ReferenceItem[]) {
    this.clear()
    this.addReferences(items)
  }

  clear() {
    this.items = []
    this.byId.clear()
    this.byHash.clear()
  }

  reset() {
    for (const item of this.items) item.counter = 0
  }

  getUrlByHash(hash: string) {
    return this.getReferenceByHash(hash)?.url ?? ''
  }

  getUrlById(referenceId: string) {
    return this.getReferenceById(referenceId)?.url ?? ''
  }

  getReferenceById(referenceId: string) {
    return this.byId.get(referenceId)
  }

  getReferenceByHash(hash: string) {
    return this.byHash.get(hash)
  }

  getReferenceByUrl(url: string) {
    return this.items.find((item) => item.url === url)
  }

  private append(item: ReferenceItem) {
    this.items.push(item)
    if (!this.byId.has(item.referenceId)) this.byId.set(item.referenceId, item)
    if (!this.byHash.has(item.hash)) this.byHash.set(item.hash, item)
  }
}
