import { sdkVersion } from '../../kernel/constants/sdkVersion'
import type { CompoundDocument } from '../../kernel/ids/IStorageService'
import { md5 } from '../../kernel/utils/md5'

const DOCUMENT_VERSION = '1.0'

/** What a package says about itself and its writer. */
export const CoursewareDocumentInfo = {
  getDocumentInfo: () => ({ client_version: `ORVU ${sdkVersion}`, document_version: DOCUMENT_VERSION }),

  /** In place. */
  updateDocumentInfo(document: Pick<CompoundDocument, 'files'> & Partial<CompoundDocument>) {
    const hashes = document.files.map(({ hash }) => hash).sort()
    Object.assign(document, {
      updateTime: Date.now(),
      ...CoursewareDocumentInfo.getDocumentInfo(),
      hash: md5(hashes.reverse().join('')),
      size: document.files.reduce((sum, { size }) => sum + Number(size), 0),
    })
  },
}
