import { createContext, useContext } from 'react'

/**
 * True inside the second drawing of an element that its shadow is made of. Nothing in there may register a text
 * editor, play media, report loading or host a dialog.
 */
export const ShadowCopy = createContext(false)

export function useIsShadowCopy() {
  return useContext(ShadowCopy)
}
