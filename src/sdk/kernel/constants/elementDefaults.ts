/** What a new element starts with. The lists and records are shared: copy them before changing one. */
export const elementDefaults = {
  hyperlink: '',
  rotation: 0,
  hasMask: false,
  showRotateOrigin: false,
  canClone: false,
  animations: [],
  isErasable: false,
  isErased: false,
  isElementShow: true,
  isLocked: false,
  rotateOrigin: { _type: 'Point', x: 0.5, y: 0.5 },
  canGroup: true,
}

/** Types whose rotation origin can be shown and moved. */
export const rotateOriginElementTypes: readonly string[] = ['Shape', 'Picture', 'GeometryElement']

export const emptyRecord = Object.freeze({})
