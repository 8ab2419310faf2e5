/*
 * Runs the download and then the installation in a child window, and ends with the question about
 * a restart. Both stages are followed through useStageRun, and the window itself is resized to
 * suit what it shows: progress, a failure or the restart prompt. While a dialog has the window,
 * the views draw nothing.
 */
import { useState } from 'react'
import { AppUpdaterClient } from '@pages/channels'
import { useCurrentWindow, withWindowProvider, type ChildWindowObject } from '@pages/window-system'
import { manualUpdateWindowKey } from '../manualUpdateWindow'
import { showRestartPrompt } from '../updateDialogs'
import { UpdateProgressView } from '../UpdateProgressView'
import { useStageRun } from '../useStageRun'
import { askInSmallWindow, fillingWindow } from './askInSmallWindow'
import { ManualUpdateFrame } from './ManualUpdateFrame'

/** "About us" is where a hidden window is found again. */
const hint = '可最小化至后台，进度可在“关于我们”处查看，下载并安装完成后，会提示重启。'

interface StageProps {
  currentWindow: ChildWindowObject
}

/** The small window of an update that the user may put into the background. */
function ManualUpdatePage() {
  const { currentWindow } = useCurrentWindow()
  const [isInstalling, setInstalling] = useState(false)

  // The stage views resize, show and close the window, so they are mounted only once it is there.
  if (!currentWindow) return null
  if (isInstalling) return <ManualInstallView currentWindow={currentWindow} />
  return <ManualDownloadView currentWindow={currentWindow} onInstalling={() => setInstalling(true)} />
}

function ManualDownloadView({ currentWindow, onInstalling }: StageProps & { onInstalling: () => void }) {
  const { percent, isRunning } = useStageRun(
    {
      name: 'download',
      restart: AppUpdaterClient.startDownload,
      pauseMs: 1000,
      finish: () => AppUpdaterClient.startSetup().then(onInstalling),
      onOtherStage: onInstalling,
      // The question takes over the whole window: it is shrunk to 420 by 156 and gets its former
      // size back on a retry or when the question is taken back.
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
  // False while the question is open; the frame must go, as the dialog fills the window.
  if (!isRunning) return null
  return (
    <ManualUpdateFrame title="版本下载中...">
      <UpdateProgressView percent={percent} description={hint} />
    </ManualUpdateFrame>
  )
}

function ManualInstallView({ currentWindow }: StageProps) {
  const [isInstalled, setInstalled] = useState(false)
  const { percent, isRunning } = useStageRun({
    name: 'setup',
    restart: AppUpdaterClient.startSetup,
    // The order matters: the frame is removed first, then the window shrinks, and only then is it
    // shown with the prompt. A rejected setSize goes back to StageRun, which logs it and asks for
    // a retry.
    async finish() {
      setInstalled(true)
      await currentWindow.setSize(420, 170)
      // The update may have gone on in the background.
      currentWindow.show()
      // Serves both ways out that leave this app running: "later", and a restart that
      // relaunchAfterUpdate didn't carry out.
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
