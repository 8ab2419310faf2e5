import { useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { showMessage } from '@pages/ui-kit'
import { HomeworkCollectDetailModal } from './HomeworkCollectDetailModal'
import { LookButton } from './LookButton'
import { useHomeworkSubmissions, useJumpToHomework } from './useHomework'

const openFolder = (path?: string) =>
  void (path && FileOpenClient.open(path).catch(() => showMessage({ msg: `无法打开文件夹：${path}`, type: 'error' })))

export function HomeworkNotice() {
  const [isOpen, setOpen] = useState(false)
  const { missing, dirPath } = useHomeworkSubmissions()
  if (GlobalStore.get().isNoLoginMode()) {
    return (
      <>
        作业收取中，您可以前往电脑系统中查看收取情况
        <LookButton onClick={() => openFolder(dirPath)} />
      </>
    )
  }
  return (
    <>
      {missing.length === 0
        ? '作业收取中，目前全部学生都已提交'
        : `作业收取中，目前还有 ${missing.length} 位学生未提交作业`}
      <LookButton onClick={() => setOpen(true)} />
      <HomeworkCollectDetailModal open={isOpen} onConfirm={() => setOpen(false)} />
    </>
  )
}

export function HomeworkFinishedNotice({ message }: { message: string }) {
  const jumpToHomework = useJumpToHomework()
  if (!GlobalStore.get().isNoLoginMode()) {
    return (
      <>
        {message}
        <LookButton onClick={jumpToHomework} />
      </>
    )
  }
  return (
    <>
      作业收取结束，您可以前往电脑系统中查看收取情况
      <LookButton onClick={() => openFolder(SettingsStore.get().fileStorageDirSetting?.homeworkDir)} />
    </>
  )
}
