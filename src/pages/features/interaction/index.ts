export type { InteractionInfo } from './createInteractionState'
export type { DesktopCaptureFile } from './desktopCaptureFile'
export { InteractionStore } from './interactionStore'
