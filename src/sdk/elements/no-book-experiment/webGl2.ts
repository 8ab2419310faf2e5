import { once } from 'lodash-es'

/** Asked once: the browser drops the oldest context when there are many. */
export const hasWebGl2 = once(() => {
  try {
    return document.createElement('canvas').getContext('webgl2') !== null
  } catch {
    return false
  }
})
