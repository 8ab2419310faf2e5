/*
 * Shows the current message of the queue in its own window, and shows or hides that window as
 * messages come and go. The queue starts to take messages once the page has mounted.
 */
import { WindowKey } from '@shared/window-keys'
import { useEffect } from 'react'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { globalMessageQueue, globalMessageStore } from './globalMessageQueue'
import { GlobalMessageView } from './GlobalMessageView'

/** The window is there only while it has something to say. */
function GlobalMessagePage() {
  const task = globalMessageStore(({ messageTask }) => messageTask)
  const { currentWindow } = useCurrentWindow()

  useEffect(() => {
    globalMessageQueue.registe()
    return globalMessageQueue.destroy
  }, [])
  useEffect(() => {
    if (task) currentWindow?.show()
    else currentWindow?.hide()
  }, [task, currentWindow])

  // The uid as key gives each message a fresh view, even when two have the same text.
  return task ? <GlobalMessageView key={task.uid} task={task} onClose={globalMessageQueue.closeMessage} /> : null
}

export default withWindowProvider(WindowKey.globalMessage)(GlobalMessagePage)
