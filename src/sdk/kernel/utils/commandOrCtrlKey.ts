import { os } from './os'

/** Label of the main modifier key. */
export const commandOrCtrlKey = os.isMac ? '⌘' : 'Ctrl'
