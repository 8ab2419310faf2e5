import { useEffect } from 'react'
import { noLoginMode } from '@pages/session'
import { useCurrentWindow } from '@pages/window-system'

/** A logout closes this window sooner. */
const logoutMs = 1000

/** Without a teacher the window has nothing to show. When the cloud has closed the account, the login comes back. */
export function useHiddenWithoutTeacher(hasTeacher: boolean) {
  const { currentWindow } = useCurrentWindow()
  useEffect(() => {
    if (hasTeacher) return
    currentWindow?.hide()
    const goToLogin = () => void noLoginMode.exitNoLoginMode(false, { msg: 'token失效, 请重新登录' })
    const timer = setTimeout(goToLogin, logoutMs)
    return () => clearTimeout(timer)
  }, [hasTeacher, currentWindow])
}
