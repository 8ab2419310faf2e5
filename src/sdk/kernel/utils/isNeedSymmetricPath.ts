/**
 * An element without `_type` gives false, like one of another type.
 */
export function isNeedSymmetricPath(element: { _type?: string }): boolean {
  return element._type === 'Picture'
}
