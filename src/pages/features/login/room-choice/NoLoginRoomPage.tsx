/*
 * Lets a teacher pick a room and enter it without an account. RoomSelect writes the choice to
 * GlobalStore, from where this page reads it, and entering first asks the network whether that
 * room is already being taught. The dialog for local rooms is mounted only while its store says it
 * is visible, so each opening starts with fresh component state.
 */
import { lazy, Suspense, useRef } from 'react'
import { AccNodeClient } from '@pages/channels'
import { noLoginMode } from '@pages/session'
import { checkLanTeachingPeers } from '@pages/session/checkLanTeachingPeers'
import { GlobalStore } from '@pages/stores/global'
import { Button, Confirm, Layout } from '@pages/ui-kit'
import styles from './NoLoginRoomPage.module.css'
import { localRoomDialogStore } from '../local-rooms/localRoomDialogStore'
import { RoomSelect } from './RoomSelect'

/** Few teachers set up rooms, and the dialog brings the tables with it. */
const LocalRoomDialog = lazy(() => import('../local-rooms/LocalRoomDialog'))

/** Where a teacher without an account chooses the room to teach in. */
export function NoLoginRoomPage({ onBack }: { onBack: () => void }) {
  const room = GlobalStore(({ selectedGroupInfo }) => selectedGroupInfo)
  const isEditingRoom = localRoomDialogStore(({ localGroupManageVisible }) => localGroupManageVisible)
  // A ref and not state, because it changes at once: a second click before the next render already
  // finds it set.
  const isChecking = useRef(false)

  async function enter() {
    if (!room || isChecking.current) return
    isChecking.current = true
    const { existGroup: isTaught } = await checkLanTeachingPeers(AccNodeClient, { groupUid: room.groupUid })
    isChecking.current = false
    // A room that is already taught is never entered from here. The teacher only gets a notice
    // with a single button and stays on the page.
    if (!isTaught) return noLoginMode.enterNoLoginMode(true)
    Confirm.info({
      title: '该机房设备已在授课中',
      content: '请先检查所选授课机房是否正确',
      okText: '确 定',
      showCancel: false,
    })
  }

  return (
    <div className={styles.page}>
      <div className={styles.back}>
        <Layout.Header.Back type="arrow" title="返回" onClick={onBack} />
      </div>
      <h1 className={styles.title}>请选择上课的机房</h1>
      <RoomSelect />
      <Button type="primary" size="large" className={styles.enter} disabled={!room} onClick={() => void enter()}>
        确 定
      </Button>
      <div className={styles.notes}>
        <div>注意事项:</div>
        <div>1、教师和学生无需验证身份即可上课 </div>
        <div>2、Dravo账号里的文件数据无法呈现</div>
      </div>
      <Suspense>{isEditingRoom && <LocalRoomDialog />}</Suspense>
    </div>
  )
}
