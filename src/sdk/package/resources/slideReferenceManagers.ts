import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ResourceLink } from '../../kernel/ids/IReferenceManager'
import type { SlideUriRegistry } from '../../kernel/ids/ISaveInfoService'

/** Links without a key lead to other places on the web, and to no file of the courseware. */
export class SlideLinks implements SlideUriRegistry {
  uriList = new Map<string, ResourceLink>()
  unknownUriList = new Map<string, SaveRecord>()

  add(key: string, link: ResourceLink) {
    if (key) this.uriList.set(key, link)
  }

  recordUnknown(id: string, link: SaveRecord) {
    if (id) this.unknownUriList.set(id, link)
  }

  clear() {
    this.uriList.clear()
    this.unknownUriList.clear()
  }
}

/** The board has links too: those of the elements on all slides and of its theme. */
export const BOARD_LINKS = 'board'
export const DOCUMENT_LINKS = 'document'
export const REFERENCE_PART = 'reference'

/** Which resources each slide of the opened courseware needs, by stored slide id. */
class SlideReferenceManagers {
  private links = new Map<string, SlideUriRegistry>()

  get(slideId: string): SlideUriRegistry {
    let links = this.links.get(slideId)
    if (!links) this.links.set(slideId, (links = new SlideLinks()))
    return links
  }

  getAll() {
    return this.links
  }

  /** Puts a finished registry in the place of the present one. */
  set(slideId: string, links: SlideUriRegistry) {
    this.links.set(slideId, links)
  }

  delete(slideId: string) {
    this.links.get(slideId)?.clear()
    this.links.delete(slideId)
  }

  clear() {
    for (const slideId of this.links.keys()) this.delete(slideId)
  }
}

export const slideReferenceManagers = new SlideReferenceManagers()
