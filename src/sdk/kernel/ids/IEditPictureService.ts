import type { ServiceId } from '../di/container'

export interface SlideImageEntry {
  slideId: string
  /** Address of the picture. */
  source: string
}

/** Showing pictures, one on each slide, with the teacher's ink and tags. */
export interface IEditPictureService {
  init(playMode: string): void
  getTags(): SlideImageEntry[]
  setTag(slideId: string, source: string): void
  getTag(slideId: string): SlideImageEntry | undefined
  setSketchpads(slideId: string, source: string): void
  getSketchpads(): SlideImageEntry[]
  updateCurrentTag(slideId: string): void
  updatePlayMode(playMode: string): void
  updateStatus(isVisible: boolean): void
}
export const IEditPictureService: ServiceId<IEditPictureService> = Symbol.for('IEditPictureService')
