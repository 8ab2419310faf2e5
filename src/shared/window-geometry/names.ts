import { childWindowFramePrefix } from '../window-keys'

const hostWindowKey = 'mix-window'

/** The host window's key in the desktop process's window registry. */
export const getMixWindowKey = () => hostWindowKey

/** Whether a frame name belongs to a window of the host page. */
export const isWindowOpenWindowKey = (name: string) => name.includes(hostWindowKey)

/** The window key in a frame name. Any other name is returned as it is. */
export const transformToChildWindowKey = (name: string) => name.replace(childWindowFramePrefix, '')
