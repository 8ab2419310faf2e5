import { useEffect, useState } from 'react'
import { WindowProxy } from '@pages/channels'
import { askTeacher, oneAtATime } from '@pages/features/shared'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { Layout } from '@pages/ui-kit'
import { withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import { clamp } from 'lodash-es'
import { DiscussionBoardStore } from '../discussionBoardStore'
import { discussionNewMessageEvent } from '../discussionNewMessageEvent'
import { DiscussionService } from '../discussionService'
import styles from './DiscussionBoardPage.module.css'
import { DiscussionGroupList } from './DiscussionGroupList'
import { DiscussionInput } from './DiscussionInput'
import { DiscussionMessageList } from './DiscussionMessageList'
import { ResizeHandle } from './ResizeHandle'
import { useFollowedList } from './useFollowedList'

const inputHeight = { min: 56, max: 128 }

/** The class and its groups talk with the teacher. */
function DiscussionBoardPage() {
  useSeatingGroups()
  useReading()
  const { groupUid, title, messages } = DiscussionBoardStore((board) => ({
    groupUid: board.currentSelectedGroupUid,
    title: board.getCurrentGroup()?.name,
    messages: board.groupMessageDataPool[board.currentSelectedGroupUid],
  }))
  const { list, scrollToBottom } = useFollowedList(groupUid, messages?.length ?? 0)
  const [heightPx, setHeight] = useState(inputHeight.min)

  function send(text: string) {
    DiscussionService.send(DiscussionService.generateTextMessage(text, { uid: groupUid, name: '' }))
  }

  return (
    <div className={styles.page}>
      <Layout.Toolbar
        windowKey={WindowKey.discussionBoard}
        left={<Layout.Header.Title title={title} />}
        dragWay="native"
        canMaximize
        showBorder
        toolGap={16}
        dividerGap={16}
        closeClick={() => void endDiscussion()}
        headerClassName={styles.bar}
      />
      <div className={styles.board}>
        <DiscussionGroupList />
        <main className={styles.talk}>
          <DiscussionMessageList ref={list} messages={messages ?? []} />
          <ResizeHandle
            onResize={(upPx) => setHeight((height) => clamp(height + upPx, inputHeight.min, inputHeight.max))}
          />
          <DiscussionInput height={heightPx} groupUid={groupUid} onSend={send} onSent={scrollToBottom} />
        </main>
      </div>
    </div>
  )
}

const endDiscussion = oneAtATime(async () => {
  const isSure = await askTeacher({ title: '确认后学生端将关闭讨论区', okText: '确 认', cancelText: '取 消' })
  if (!isSure) return
  await DiscussionService.notifyStudentEndDiscussion(GlobalStore.get().getOnlineDevices())
  DiscussionService.end()
})

/** The groups are those of the seating chart, and one of them is always selected. */
function useSeatingGroups() {
  useEffect(() => void DiscussionService.updateGroups(CrossTeachingStore.get().getGroupDeviceItem()), [])
  const groupCount = DiscussionBoardStore(({ groupList }) => groupList.length)
  useEffect(() => {
    // By now the end of the class may have emptied the list again.
    const { groupList, getCurrentGroup } = DiscussionBoardStore.get()
    if (groupList[0] && !getCurrentGroup()) {
      DiscussionBoardStore.set({ currentSelectedGroupUid: groupList[0].groupUid })
    }
  }, [groupCount])
}

/** What the teacher has before their eyes is read. */
function useReading() {
  const groupUid = DiscussionBoardStore(({ currentSelectedGroupUid }) => currentSelectedGroupUid)
  useEffect(() => {
    if (!groupUid) return
    DiscussionService.read(groupUid)
    return discussionNewMessageEvent.onNewMessage((uid) => {
      if (uid === groupUid) DiscussionService.read(uid)
    })
  }, [groupUid])
  useEffect(() => {
    const stopFlashing = () => void WindowProxy.flashFrame(false)
    window.addEventListener('focus', stopFlashing)
    return () => window.removeEventListener('focus', stopFlashing)
  }, [])
}

export default withWindowProvider(WindowKey.discussionBoard)(DiscussionBoardPage)
