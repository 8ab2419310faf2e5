export type { DesktopCaptureFile } from './desktopCaptureFile'
export { InteractionStore } from './interactionStore'
