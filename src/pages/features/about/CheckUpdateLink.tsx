import { useEffect, useRef, useState } from 'react'
import { AppUpdaterClient } from '@pages/channels'
import { Button, Confirm } from '@pages/ui-kit'
import {
  ForceUpdateModal,
  isManualUpdateWindowOpen,
  showManualUpdateWindow,
  showRestartPrompt,
  showUpdateError,
  showUpdatePrompt,
} from '../update'

const lookAgainMs = 5000

/** True while an update runs in its own window, hidden or not. */
function useRunningUpdate() {
  const [isRunning, setRunning] = useState(isManualUpdateWindowOpen)
  useEffect(() => {
    const timer = setInterval(() => setRunning(isManualUpdateWindowOpen()), lookAgainMs)
    return () => clearInterval(timer)
  }, [])
  return isRunning
}

export function CheckUpdateLink({ version }: { version: string }) {
  const isUpdating = useRunningUpdate()
  const [isForced, setForced] = useState(false)
  const isChecking = useRef(false)

  async function check() {
    if (isManualUpdateWindowOpen()) return showManualUpdateWindow()
    if (isChecking.current) return
    isChecking.current = true
    try {
      const result = await AppUpdaterClient.checkUpdate()
      if (result.action === 'restart') showRestartPrompt({ mask: true })
      else if (result.action === 'force') showUpdatePrompt(result, () => setForced(true))
      else if (result.action === 'update') showUpdatePrompt(result, showManualUpdateWindow)
      else Confirm.info({ title: '检查更新', content: `V${version} 已经是最新版本`, showCancel: false })
    } catch (error) {
      showUpdateError(error)
    } finally {
      isChecking.current = false
    }
  }

  return (
    <>
      <Button type="link" style={{ fontWeight: 600 }} onClick={() => void check()}>
        {isUpdating ? '查看下载进度' : '检测新版本'}
      </Button>
      {isForced && <ForceUpdateModal />}
    </>
  )
}
