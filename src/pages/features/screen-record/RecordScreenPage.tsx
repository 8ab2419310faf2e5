import { useEffect, useRef } from 'react'
import { belowToolbar, globalMessageClient } from '@pages/features/global-message'
import { openFolder } from '@pages/features/shared/openOutside'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { Confirm, speakWhileHidden } from '@pages/ui-kit'
import { useCloseRequest, useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import styles from './RecordScreenPage.module.css'
import { ScreenRecordService } from './screenRecordService'

/** The message with the way to the recording is this window's, so the window outlives it, hidden. */
const messageMs = 5000

const place = '可在【我的文档】-【录制】文件夹中查看录制文件'

// A folder that can't be opened is told in place of the message that leads there.
speakWhileHidden((msg) => {
  const place = { replace: true, position: belowToolbar }
  globalMessageClient.message(msg, { type: 'warning', closable: true, duration: 2 * messageMs, ...place })
})

/** Asks whether the recording of the broadcast is to end. */
function RecordScreenPage() {
  const { currentWindow } = useCurrentWindow()
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isAnswered = useRef(false)
  // Asked again while it is only hidden, the window stays.
  useEffect(() => {
    return currentWindow?.on('show', () => {
      clearTimeout(closing.current)
      isAnswered.current = false
    })
  }, [currentWindow])

  const goOn = () => currentWindow?.close()
  useCloseRequest(goOn)

  // The recording may end by itself, or with the broadcast.
  const isRecording = CrossTeachingStore(({ screenRecordInfo }) => Boolean(screenRecordInfo))
  useEffect(() => {
    if (!isRecording && !isAnswered.current) currentWindow?.close()
  }, [isRecording, currentWindow])

  async function endRecording() {
    const path = CrossTeachingStore.get().screenRecordInfo?.path
    isAnswered.current = true
    await ScreenRecordService.stopTeacherScreenRecord()
    currentWindow?.hide()
    closing.current = setTimeout(() => currentWindow?.close(), messageMs)
    globalMessageClient.message(`录制已结束，${place}`, {
      type: 'success',
      closable: true,
      duration: messageMs,
      // Behind others, such as the failure of an earlier recording, it would come after its window has gone.
      replace: true,
      position: belowToolbar,
      showMore: true,
      onMore: () => path && void openFolder(path),
    })
    return false
  }

  return (
    <Confirm
      open
      mask={false}
      bodyClassName={styles.question}
      contentClassName={styles.content}
      wrapClassName={styles.texts}
      title="确认是否结束本次录制？ "
      content={`结束后，${place}`}
      okText="确 认"
      cancelText="取 消"
      onOk={endRecording}
      onCancel={goOn}
    />
  )
}

export default withWindowProvider(WindowKey.recordScreen)(RecordScreenPage)
