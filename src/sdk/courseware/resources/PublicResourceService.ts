import { inject, injectable } from '../../kernel/di/container'
import type { IPublicResourceService, PublicResource, RecordedResource } from '../../kernel/ids/IPublicResourceService'
import { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { interactionResourceApi } from './interactionResourceApi'

@injectable()
export class PublicResourceService implements IPublicResourceService {
  private localResourceCache = new Map<string, PublicResource>()
  /** Asked for, but unknown: whoever inserts them has to say what the file is. */
  private unrecordedResourceKeys = new Set<string>()
  /** Wait for the push that uploads their files. */
  private unsavedResources = new Map<string, RecordedResource>()

  constructor(@inject(IReferenceManager) private referenceManager: IReferenceManager) {}

  async getResources(businessKeys: string[]) {
    const cached = businessKeys.flatMap((key) => this.localResourceCache.get(key) ?? [])
    const missing = businessKeys.filter((key) => !this.localResourceCache.has(key))
    if (missing.length === 0) return cached
    const { error_code, data } = await interactionResourceApi.fetchResourceDetails(missing)
    if (error_code || !Array.isArray(data)) return cached

    for (const resource of data) this.localResourceCache.set(resource.businessKey, resource)
    const found = [...cached, ...data]
    this.updateUnrecordedResourceKeys(
      businessKeys,
      found.map(({ businessKey }) => businessKey),
    )
    return found
  }

  updateUnrecordedResourceKeys(askedKeys: string[], foundKeys: string[]) {
    for (const key of askedKeys) if (!foundKeys.includes(key)) this.unrecordedResourceKeys.add(key)
  }

  recordResources(resources: RecordedResource[]) {
    for (const resource of resources)
      if (this.unrecordedResourceKeys.delete(resource.businessKey))
        this.unsavedResources.set(resource.businessKey, resource)
  }

  async saveResources(resources: PublicResource[]) {
    const items = resources.map((resource) => {
      const { businessKey, fileHash, fileKey, fileSize, extname } = resource
      this.localResourceCache.set(businessKey, resource)
      this.unsavedResources.delete(businessKey)
      return { businessKey, fileInfo: { fileHash, fileKey, fileSize, extname } }
    })
    if (items.length > 0) await interactionResourceApi.saveOrUpdateResources(items)
  }

  async saveResourcesByReference() {
    const uploaded = [...this.unsavedResources.values()].flatMap((resource): PublicResource[] => {
      const reference = this.referenceManager.getReferenceByHash(resource.fileHash)
      if (!reference) return []
      const { url, miniUrl = '', originUrl = '', name: fileKey = '', extension: extname = '', size } = reference
      return [{ ...resource, url, miniUrl, originUrl, fileKey, extname, fileSize: size }]
    })
    await this.saveResources(uploaded)
  }
}
