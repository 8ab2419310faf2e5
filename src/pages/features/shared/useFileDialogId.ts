import { useEffect, useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { uuid } from '@shared/registry'

/** For dialogs that choose files for a part of the page. They close when it goes, as when its class ends. */
export function useFileDialogId(): string {
  const [dialogId] = useState(uuid)
  useEffect(() => () => FileOpenClient.closeOpenDialog(dialogId), [dialogId])
  return dialogId
}
