/*
 * Shows an image, video or canvas element as an object of the paint layer, with a record that is
 * built on demand and kept until a property is set.
 */
import { fabric } from 'fabric'
import type { PaintRecord } from '../data/PaintRecord'
import { newObjectId, newObjectKey, type PaintObject } from './PaintObject'

export type PictureElement = HTMLImageElement | HTMLVideoElement | HTMLCanvasElement

export interface PictureOptions {
  id?: string
  /** The element of the page that the picture shows. */
  elementId?: string
  left?: number
  top?: number
  width?: number
  height?: number
  _controlsVisibility?: Record<string, boolean>
}

export class PaintPicture extends fabric.Image implements PaintObject {
  declare id: string
  /**
   * The library sets this from the options during `super`; an ordinary class field could reset it
   * to undefined afterwards.
   */
  declare elementId?: string
  declare isProcessed: boolean
  readonly key: number
  private record: PaintRecord | undefined

  constructor(element: PictureElement, options: PictureOptions = {}) {
    super(element as HTMLImageElement, options as fabric.IImageOptions)
    this.id = options.id ?? newObjectId()
    this.key = newObjectKey()
  }

  /**
   * The library's `set` comes through here, but a direct assignment to a field does not and leaves
   * an outdated record behind.
   */
  _set(key: string, value: unknown) {
    this.record = undefined
    this.isProcessed = false
    return super._set(key, value)
  }

  toRecord(): PaintRecord {
    const fields = ['id', 'elementId', '_controlsVisibility']
    return (this.record ??= { ...(this.toObject(fields) as PaintRecord), key: this.key })
  }
}

PaintPicture.prototype.objectCaching = false
