import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintObject } from '../layer/PaintObject'
import { PaintPicture } from '../layer/PaintPicture'
import { PaintStroke } from '../layer/PaintStroke'
import type { PaintRecord } from './PaintRecord'

/** A new object with the look, the place and the id of a record. */
export function fromRecord({ type, path, matrix: _matrix, key: _key, ...options }: PaintRecord): PaintObject {
  if (type === 'path') return new PaintStroke(path ?? [], options)
  const { elementId, src } = options
  const element = elementId && document.getElementById(elementId)
  return new PaintPicture((element as HTMLImageElement) ?? Object.assign(new Image(), { src }), options)
}

/**
 * Makes the objects of the canvas those of the records. An object whose own record comes back stays as it is, so that
 * taking one stroke off a full page costs no more than that stroke.
 */
export function loadRecords(layer: PaintLayer, records: readonly PaintRecord[]) {
  const missing = new Map(layer.objects.map((object) => [object.toRecord(), object]))
  const added: PaintObject[] = []
  const objects = records.map((record) => {
    const known = missing.get(record)
    if (known) {
      missing.delete(record)
      return known
    }
    const object = fromRecord(record)
    added.push(object)
    return object
  })
  const removed = [...missing.values()]
  layer.replaceObjects(objects)
  if (added.length) layer.renderAll()
  else layer.clipRender(removed)
  return { added, removed }
}
