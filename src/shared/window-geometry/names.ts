/** Key of the hidden host window, and the beginning of every child window's frame name. */
const HOST_WINDOW_KEY = 'mix-window'
const CHILD_PREFIX = `${HOST_WINDOW_KEY}-`

export const getMixWindowKey = () => HOST_WINDOW_KEY

/** The frame name of a window's native window. */
export const getChildWindowFrameName = (key: string) => CHILD_PREFIX + key

export const isWindowOpenWindowKey = (name: string) => name.includes(HOST_WINDOW_KEY)

/** The window key in a frame name. Any other name is returned as it is. */
export const transformToChildWindowKey = (name: string) => name.replace(CHILD_PREFIX, '')
