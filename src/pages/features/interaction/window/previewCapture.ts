import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import type { DesktopCaptureFile } from '../desktopCaptureFile'
import { InteractionStore } from '../interactionStore'

/** Shows the picture large. This window is away meanwhile. */
export function previewCapture({ fileName, filePath }: DesktopCaptureFile) {
  const windows = ChildWindowManager.getInstance()
  const preview = windows.get(WindowKey.filePreview)
  preview?.show({ type: 'image', data: { fileName, url: `file://${filePath}`, source: null } })
  preview?.once('close', () => {
    if (InteractionStore.get().interactionInfo) windows.show(WindowKey.interaction)
  })
  windows.hide(WindowKey.interaction)
}
