export { ForceUpdateModal } from './force/ForceUpdateModal'
export { ForceUpdateWatcher } from './force/ForceUpdateWatcher'
export { isManualUpdateWindowOpen, manualUpdateWindowKey, showManualUpdateWindow } from './manualUpdateWindow'
export { showRestartPrompt, showUpdateError, showUpdatePrompt } from './updateDialogs'
