import { useEffect, useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { uuid } from '@shared/registry'

/** For dialogs that choose files for a part of the page. They close when it goes, as when its class or window ends. */
export function useFileDialogId(): string {
  const [dialogId] = useState(uuid)
  useEffect(() => {
    const close = () => FileOpenClient.closeOpenDialog(dialogId)
    // Parts of a page hear nothing else when its window closes.
    window.addEventListener('pagehide', close)
    return () => {
      window.removeEventListener('pagehide', close)
      close()
    }
  }, [dialogId])
  return dialogId
}
