import { useState } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { Button, showMessage, Spin } from '@pages/ui-kit'
import { useTeachingActions } from '../start/useTeachingActions'
import styles from './StartTeachingFooter.module.css'

function findMissingChoice(hasClass: boolean, hasRoom: boolean) {
  if (hasClass && hasRoom) return undefined
  if (hasRoom) return '请先选择授课班级'
  return hasClass ? '请先选择授课机房' : '请先选择授课班级及机房'
}

export function StartTeachingFooter({ selectedClazz }: { selectedClazz?: WorkspaceClass }) {
  const hasRoom = GlobalStore(({ selectedGroupInfo }) => Boolean(selectedGroupInfo))
  const { startTeaching } = useTeachingActions(selectedClazz)
  const missing = findMissingChoice(Boolean(selectedClazz), hasRoom)
  const [isStarting, setStarting] = useState(false)
  function start() {
    setStarting(true)
    void startTeaching().finally(() => setStarting(false))
  }
  return (
    <footer className={styles.footer} onClick={() => missing && showMessage({ msg: missing })}>
      <Button
        type="primary"
        size="large"
        className={styles.button}
        disabled={Boolean(missing)}
        icon={isStarting ? <Spin /> : undefined}
        onClick={isStarting ? undefined : start}
      >
        {isStarting ? '正在进入…' : '进入授课'}
      </Button>
    </footer>
  )
}
