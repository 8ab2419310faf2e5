import { useState } from 'react'
import { Tooltip } from 'antd'
import { AnsweringTimer } from '@pages/features/shared'
import { Button, InfoCircleIcon, Progress, SmallWindow, ToolIcon } from '@pages/ui-kit'
import { getCurrentWindow } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import type { InteractionInfo } from '../createInteractionState'
import { getUnanswered } from '../getUnanswered'
import { useInteractionActions } from '../useInteractionActions'
import styles from './AnsweringView.module.css'
import { NameList } from './NameList'
import view from './views.module.css'

/** A second press on "开始答题" lands on the button that ends the question, as it stands at the same place. */
const secondPressMs = 1000

/** The students answer; the teacher watches how many have. */
export function AnsweringView({ info }: { info: InteractionInfo }) {
  const { stopInteraction } = useInteractionActions()
  const { students, totalStudentNum, startTime } = info
  const [openedAt] = useState(() => performance.now())
  const isComplete = students.length >= totalStudentNum
  const unanswered = getUnanswered(info).map(({ studentName }) => studentName)
  function stop() {
    if (performance.now() - openedAt >= secondPressMs) void stopInteraction()
  }
  return (
    <SmallWindow windowKey={WindowKey.interaction} title="答题互动" onClose={() => getCurrentWindow()?.minimize()}>
      <main className={view.view}>
        <div className={styles.tag}>
          <ToolIcon name="timer" /> 已用时 <AnsweringTimer startTime={startTime} isStopped={isComplete} />
        </div>
        <h2 className={styles.heading}>{isComplete ? '全部学生答题完毕' : '已提交'}</h2>
        <div className={styles.count}>
          答题人数：
          <b>
            {students.length}/{totalStudentNum}
          </b>
          <Tooltip placement="topRight" title={<NameList label="未作答" names={unanswered} />}>
            <InfoCircleIcon className={styles.hint} />
          </Tooltip>
        </div>
        <Progress percent={(students.length / totalStudentNum) * 100} strokeWidth={8} />
        <Button type="primary" className={view.mainButton} onClick={stop}>
          结束答题
        </Button>
      </main>
    </SmallWindow>
  )
}
