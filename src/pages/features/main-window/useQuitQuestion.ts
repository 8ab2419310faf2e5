import { useEffect } from 'react'
import { askInClass } from '@pages/features/shared'
import { quitApp } from '@pages/features/shared/quitApp'
import { windowMessageChannel } from '@pages/window-system'

/** Asks the teacher who wants to end the app from the tray while a class runs. */
export function useQuitQuestion() {
  useEffect(() => {
    let isAsking = false
    windowMessageChannel.handle('quit-in-class', async () => {
      if (isAsking) return
      isAsking = true
      const isSure = await askInClass({
        title: '正在授课中，退出将结束课程',
        okText: '确认退出',
        cancelText: '取 消',
      })
      isAsking = false
      if (isSure) await quitApp()
    })
  }, [])
}
