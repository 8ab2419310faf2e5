import { useEffect, useState } from 'react'
import { type PageHandle, useCloseRequest, useCurrentWindow } from '@pages/window-system'
import { answerTakeOverRequests } from './answerTakeOverRequests'
import { pageTools } from './pageTools'

export function useTakeOverRequestListener() {
  const { currentWindow } = useCurrentWindow()
  const [isAsked, setAsked] = useState(false)
  // Once the window is hidden, the time for an answer would run out unseen.
  useCloseRequest(isAsked ? () => {} : undefined)
  useEffect(() => {
    if (!isAsked) return
    const comeBack = () => document.hidden && currentWindow?.show()
    document.addEventListener('visibilitychange', comeBack)
    return () => document.removeEventListener('visibilitychange', comeBack)
  }, [isAsked, currentWindow])

  useEffect(() => {
    return answerTakeOverRequests(pageTools, (isNeeded) => {
      setAsked(isNeeded)
      if (isNeeded) currentWindow?.show()
      const page = currentWindow?.getHandler() as PageHandle | undefined
      page?.setAlwaysOnTop(isNeeded)
    })
  }, [currentWindow])
}
