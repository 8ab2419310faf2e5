/** Where a page puts files whose paths the desktop process is to read. */
export const heldFiles = '__shellFiles'
