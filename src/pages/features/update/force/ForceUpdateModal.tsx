/*
 * Shows a modal through the download and then the installation of an update that the user can't
 * put aside. Each view gets its percent and running state from useStageRun, and the download view
 * hands over through onInstalling. The hand-over goes one way, since nothing sets the state back
 * to downloading.
 */
import { useState } from 'react'
import { AppUpdaterClient } from '@pages/channels'
import { Confirm, Modal } from '@pages/ui-kit'
import { quitApp } from '../../shared/quitApp'
import { relaunchAfterUpdate } from '../relaunchAfterUpdate'
import type { StageView } from '../StageRun'
import { UpdateProgressView } from '../UpdateProgressView'
import { useStageRun } from '../useStageRun'
import styles from './ForceUpdateModal.module.css'

/** Holds the user until the new version runs. */
export function ForceUpdateModal() {
  const [isInstalling, setInstalling] = useState(false)
  return isInstalling ? <ForceInstallView /> : <ForceDownloadView onInstalling={() => setInstalling(true)} />
}

/**
 * The stage fixes the texts first, and StageRun passes retry when a try fails. The returned handle
 * is what StageRun destroys to take the question back.
 */
const askToRetry = (title: string, content: string) => (retry: () => void) =>
  Confirm.warn({
    width: 440,
    title,
    content,
    okText: '重 试',
    cancelText: '关闭软件',
    onOk: retry,
    onCancel: () => void quitApp(),
  })

function ForceDownloadView({ onInstalling }: { onInstalling: () => void }) {
  const view = useStageRun(
    {
      name: 'download',
      restart: AppUpdaterClient.startDownload,
      pauseMs: 1000,
      // The view changes only after startSetup has resolved. If it rejects, StageRun asks the
      // user, and a retry begins with the download again.
      finish: () => AppUpdaterClient.startSetup().then(onInstalling),
      onOtherStage: onInstalling,
      askToRetry: askToRetry('版本下载异常', '抱歉，请尝试重新下载。'),
      logTags: { finish: 'force startSetup error', restart: 'force retryDownload error' },
    },
    { asksAtStart: true },
  )
  return <ForceStageModal {...view} title="版本下载中..." description="此操作需要一定的时间，请不要关闭软件。" />
}

/**
 * Without onOtherStage, news of the download that still comes in is ignored here.
 */
function ForceInstallView() {
  const view = useStageRun({
    name: 'setup',
    restart: AppUpdaterClient.startSetup,
    finish: relaunchAfterUpdate,
    askToRetry: askToRetry('版本安装异常', '抱歉，请尝试重新安装。'),
    logTags: { finish: 'force relaunch error', restart: 'force retryInstall error' },
  })
  return <ForceStageModal {...view} title="版本安装中..." description="安装完毕后，软件将自动重启并应用最新版本。" />
}

function ForceStageModal({
  title,
  description,
  percent,
  isRunning,
}: StageView & { title: string; description: string }) {
  // The modal closes while a failure is being asked about, so that only the question is left.
  return (
    <Modal open={isRunning} header={null} width={440}>
      <div className={styles.title}>{title}</div>
      <UpdateProgressView percent={percent} description={description} />
    </Modal>
  )
}
