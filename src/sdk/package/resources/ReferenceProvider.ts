import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IReferenceManager, ReferenceItem } from '../../kernel/ids/IReferenceManager'
import { FileType, type CoursewareFile } from '../../kernel/ids/IStorageService'
import { getExtensionByPath, isBlobUrl, isHttpUrl } from '../../kernel/utils/addresses'
import type { RelationshipRecord } from '../../save-info/document/referenceParsers'
import { normaliseResourcePath } from '../coursewareFiles'

/** The record of the Reference part. */
export interface ReferenceRecord extends SaveRecord {
  _type: 'Reference'
  relationships: RelationshipRecord[]
  /** Links of the courseware may lead to any of its resources. */
  _isUnread?: boolean
}

export const noReferences = (): ReferenceRecord => ({ _type: 'Reference', relationships: [] })

/** In the place of a part that can't be read. Links mostly name the hash of what they lead to. */
export function referencesByHash(files: readonly CoursewareFile[]): ReferenceRecord {
  const resources = files.filter(({ path }) => path.startsWith('Resources\\'))
  const relationships = resources.map(({ hash, path }): RelationshipRecord => ({
    _type: 'Relationship',
    id: hash,
    hash,
    target: path,
  }))
  return { _type: 'Reference', relationships, _isUnread: true }
}

/** Between the Reference part and the table of resources. */
export class ReferenceProvider {
  constructor(private referenceManager: IReferenceManager) {}

  fixReferenceTarget(reference: SaveRecord) {
    for (const relationship of relationshipsOf(reference))
      if (relationship.target) relationship.target = normaliseResourcePath(relationship.target)
  }

  /** Relationships without a file are left out. */
  readReference(files: readonly CoursewareFile[], reference?: SaveRecord): ReferenceItem[] {
    if (!reference) return []
    this.fixReferenceTarget(reference)
    // Some writers name files as the disk finds them, which takes small and capital letters for the same.
    const fileAt = new Map(files.map((file) => [file.path.toLowerCase(), file]))
    return relationshipsOf(reference).flatMap(({ id, target }): ReferenceItem[] => {
      const file = fileAt.get(target?.toLowerCase())
      if (!file) return []
      const { url = '', miniUrl, originUrl, hash, size, name, path } = file
      const extension = getExtensionByPath(path) || undefined
      return [{ url, miniUrl, originUrl, hash, size, extension, name, targetPath: path, referenceId: id, counter: 0 }]
    })
  }

  isReferenceChanged(newReference: SaveRecord, oldReference?: SaveRecord): boolean {
    const [present, before] = [relationshipsOf(newReference), relationshipsOf(oldReference)]
    if (present.length !== before.length) return true
    const keyOf = ({ hash, id, target }: RelationshipRecord) => [hash, id, target].join('\n')
    const known = new Set(before.map(keyOf))
    return present.some(
      (relationship) => relationship.target?.startsWith('Resources/') || !known.has(keyOf(relationship)),
    )
  }

  /** Appends the files of all resources in use to `newFiles`. */
  buildReference(oldFiles: readonly CoursewareFile[], newFiles: CoursewareFile[]) {
    const reference = noReferences()
    const failedReferences: ReferenceItem[] = []
    const oldFileOf = new Map(oldFiles.map((file) => [file.hash, file]))
    const paths = new Set(newFiles.map(({ path }) => path))
    for (const item of this.referenceManager.references) {
      const file = oldFileOf.get(item.hash) ?? newFileOf(item)
      if (!file) {
        failedReferences.push(item)
        continue
      }
      // Several ids may stand for the same file.
      if (!paths.has(item.targetPath)) newFiles.push({ ...file, type: FileType.Resource, path: item.targetPath })
      paths.add(item.targetPath)
      reference.relationships.push(this.buildRelationship(item))
    }
    return { reference, failedReferences }
  }

  buildRelationship({ referenceId, hash, targetPath }: ReferenceItem): RelationshipRecord {
    return { _type: 'Relationship', id: referenceId, hash, target: targetPath }
  }
}

function relationshipsOf(reference: SaveRecord | undefined): RelationshipRecord[] {
  return reference?.relationships ?? []
}

function newFileOf(item: ReferenceItem): CoursewareFile | undefined {
  const { targetPath, hash, url, originUrl, miniUrl, size, extension, name } = item
  if (!isBlobUrl(url) && !isHttpUrl(url)) return undefined
  return { path: targetPath, hash, url, originUrl, miniUrl, size, extension, ...(name && { name }) }
}
