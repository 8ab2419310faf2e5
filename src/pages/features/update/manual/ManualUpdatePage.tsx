import { useEffect, useState } from 'react'
import { AppUpdaterClient } from '../../../channels'
import { useCurrentWindow, withWindowProvider, type ChildWindowObject } from '../../../window-system'
import { manualUpdateWindowKey, updateHintTexts } from '../manualUpdateWindow'
import { showRestartPrompt } from '../updateDialogs'
import { UpdateProgressView } from '../UpdateProgressView'
import { useStageRun } from '../useStageRun'
import { askInSmallWindow, fillingWindow } from './askInSmallWindow'
import { ManualUpdateFrame } from './ManualUpdateFrame'

interface StageProps {
  currentWindow: ChildWindowObject
  hint: string
}

/** The small window of an update that the user may put into the background. */
function ManualUpdatePage() {
  const { currentWindow } = useCurrentWindow()
  const [isInstalling, setInstalling] = useState(false)
  const [hints, setHints] = useState({ download: '', install: '' })
  useEffect(() => {
    // Without an answer the line stays empty.
    updateHintTexts().then(setHints, () => {})
  }, [])

  if (!currentWindow) return null
  if (isInstalling) return <ManualInstallView currentWindow={currentWindow} hint={hints.install} />
  return (
    <ManualDownloadView currentWindow={currentWindow} hint={hints.download} onInstalling={() => setInstalling(true)} />
  )
}

function ManualDownloadView({ currentWindow, hint, onInstalling }: StageProps & { onInstalling: () => void }) {
  const { percent, isRunning } = useStageRun(
    {
      name: 'download',
      restart: AppUpdaterClient.startDownload,
      pauseMs: 1000,
      finish: () => AppUpdaterClient.startSetup().then(onInstalling),
      onOtherStage: onInstalling,
      askToRetry: (retry) =>
        askInSmallWindow(currentWindow, {
          height: 156,
          title: '版本下载异常',
          content: '抱歉，请尝试重新下载。',
          retry,
        }),
      logTags: { finish: 'start setup error', restart: 'retryDownload error' },
    },
    { asksAtStart: true },
  )
  if (!isRunning) return null
  return (
    <ManualUpdateFrame title="版本下载中...">
      <UpdateProgressView percent={percent} description={hint} />
    </ManualUpdateFrame>
  )
}

function ManualInstallView({ currentWindow, hint }: StageProps) {
  const [isInstalled, setInstalled] = useState(false)
  const { percent, isRunning } = useStageRun({
    name: 'setup',
    restart: AppUpdaterClient.startSetup,
    async finish() {
      setInstalled(true)
      await currentWindow.setSize(420, 170)
      const close = () => currentWindow.close()
      showRestartPrompt({ ...fillingWindow, onOk: close, onCancel: close })
    },
    askToRetry: (retry) =>
      askInSmallWindow(currentWindow, {
        height: 170,
        title: '版本安装异常',
        content: '抱歉，请尝试重新安装。',
        retry,
      }),
    logTags: { finish: 'restart prompt error', restart: 'retryInstall error' },
  })
  if (!isRunning || isInstalled) return null
  return (
    <ManualUpdateFrame title="版本安装中...">
      <UpdateProgressView percent={percent} description={hint} />
    </ManualUpdateFrame>
  )
}

export default withWindowProvider(manualUpdateWindowKey)(ManualUpdatePage)
