import type { FileInfo } from '@shared/exposed'

/** The picture of the teacher's screen with which the window is opened. */
export type DesktopCaptureFile = FileInfo
