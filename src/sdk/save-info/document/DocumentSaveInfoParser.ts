/*
 * Turns the {Document: form} node into a flat record of texts and back. Children that parse
 * doesn't name are not kept, so they are gone after writing.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { SaveInfoParser } from '../SaveInfoParser'
import type { StoredNode } from '../unknownFields'

/** Who made the courseware, when and with what. */
export class DocumentSaveInfoParser extends SaveInfoParser {
  static saveName = 'Document'

  static parse({ Document: node }: { Document: StoredNode }): SaveRecord {
    // Either spelling of the creation date lands in createdDateTime, which the base writer stores
    // as CreatedDateTime.
    return {
      _type: 'Document',
      name: node.Name,
      creator: node.Creator,
      lastModifiedBy: node.LastModifiedBy,
      createdDateTime: node.CreatedDateTime ?? node.createdDateTime,
      createdDocumentVersion: node.CreatedDocumentVersion,
      documentVersion: node.DocumentVersion,
      createdAppVersion: node.CreatedAppVersion,
      appVersion: node.AppVersion,
    }
  }

  static deparse(document: SaveRecord, options?: ParseOptions) {
    return { Document: super.deparse(document, options) }
  }
}
