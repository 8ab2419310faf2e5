import type { fabric } from 'fabric'
import { nanoid } from 'nanoid'
import type { PaintRecord } from '../data/PaintRecord'
import { type Box, boxAround } from '../geometry/Box'

/** A stroke or a picture on a paint canvas. */
export interface PaintObject extends fabric.Object {
  id: string
  /** Halves of one stroke share its id, never its key. */
  readonly key: number
  /** The worker holds its record as it is now. */
  isProcessed: boolean
  /** The same record until the object changes. */
  toRecord(): PaintRecord
}

/** 21 letters, digits, "_" and "-". */
export const newObjectId = () => nanoid()

let lastKey = 0
export const newObjectKey = () => ++lastKey

/** The area of the scene that an object covers, with the width of its line. */
export function boxOf(object: fabric.Object): Box {
  if (!object.aCoords) object.setCoords(true)
  const { tl, tr, bl, br } = object.aCoords!
  return boxAround([tl, tr, bl, br])
}
