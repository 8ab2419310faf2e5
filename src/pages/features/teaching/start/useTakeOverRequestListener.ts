import { useEffect, useState } from 'react'
import { type PageHandle, useCloseRequest, useCurrentWindow } from '@pages/window-system'
import { answerTakeOverRequests } from './answerTakeOverRequests'
import { pageTools } from './pageTools'

export function useTakeOverRequestListener() {
  const { currentWindow } = useCurrentWindow()
  const [isAsked, setAsked] = useState(false)
  // Closing hides the window, and the time for an answer would run out unseen.
  useCloseRequest(isAsked ? () => {} : undefined)

  useEffect(() => {
    return answerTakeOverRequests(pageTools, (isNeeded) => {
      setAsked(isNeeded)
      if (isNeeded) currentWindow?.show()
      const page = currentWindow?.getHandler() as PageHandle | undefined
      page?.setAlwaysOnTop(isNeeded)
    })
  }, [currentWindow])
}
