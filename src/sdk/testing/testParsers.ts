import { StageElementsExtensionComponent } from '../core/stage-elements/StageElementsExtensionComponent'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ReferenceItem, ResourceLink } from '../kernel/ids/IReferenceManager'
import { ISaveInfoService, type ParseService } from '../kernel/ids/ISaveInfoService'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { sampleElements } from './sampleElements'
import { testKernel } from './testKernel'

/** All parsers, with a courseware whose resources are the given ones. */
export function testParsers(references: Partial<ReferenceItem>[] = []) {
  const saveInfo = testKernel({ components: [...sampleElements, StageElementsExtensionComponent] }).get(
    ISaveInfoService,
  )
  registerSaveInfoParsers()

  const findBy = (field: keyof ReferenceItem) => (value: string) => references.find((item) => item[field] === value)
  const referenceManager = {
    getReferenceById: findBy('referenceId'),
    getReferenceByUrl: findBy('url'),
    add: ({ hash, _extraInfo: { size } = {} }: ResourceLink) => {
      references.push({ referenceId: hash, hash, size })
      return findBy('hash')(hash!)!.referenceId!
    },
  }
  const links = new Map<string, SaveRecord>()
  const unknownLinks = new Map<string, SaveRecord>()
  const slideReferenceManager = {
    uriList: links,
    unknownUriList: unknownLinks,
    add: (id: string, link: SaveRecord) => links.set(id, link),
    recordUnknown: (id: string, link: SaveRecord) => unknownLinks.set(id, link),
    clear: () => [links, unknownLinks].forEach((map) => map.clear()),
  }
  const parseService = { saveInfo, referenceManager, slideReferenceManager } as unknown as ParseService
  return { saveInfo, links, unknownLinks, options: { parseService } }
}
