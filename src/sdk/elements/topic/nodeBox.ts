/** Levels count from the root. */
export const rootLevel = 0

/** Around the text of a node. */
export const nodePaddingY = 5
const nodePaddingX = 15.5
export const rootPaddingY = 12
const rootPaddingX = 27.5

/** Room for the border on each side. */
export const nodeBorderWidth = 2

export function nodeTextPaddingX(isRoot: boolean): number {
  return isRoot ? rootPaddingX : nodePaddingX
}
