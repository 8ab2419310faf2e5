import { injectable } from '../../kernel/di/container'
import type { IEditPictureService, SlideImageEntry } from '../../kernel/ids/IEditPictureService'

/** Replaces the slide's entry in its place, or adds one. */
function setEntry(entries: SlideImageEntry[], entry: SlideImageEntry) {
  const index = entries.findIndex(({ slideId }) => slideId === entry.slideId)
  if (index < 0) entries.push(entry)
  else entries[index] = entry
}

/** Remembers the tags and the ink of the shown pictures. */
@injectable()
export class EditPictureService implements IEditPictureService {
  private _tags: SlideImageEntry[] = []
  private _sketchpads: SlideImageEntry[] = []

  getTags() {
    return this._tags
  }

  setTag(slideId: string, source: string) {
    setEntry(this._tags, { slideId, source })
  }

  getTag(id: string) {
    return this._tags.find(({ slideId }) => slideId === id)
  }

  setSketchpads(slideId: string, source: string) {
    setEntry(this._sketchpads, { slideId, source })
  }

  getSketchpads() {
    return this._sketchpads
  }

  // The tag box and the grid of all pictures have no views yet, so these have nobody to tell.

  init() {}

  updateCurrentTag() {}

  updatePlayMode() {}

  updateStatus() {}
}
