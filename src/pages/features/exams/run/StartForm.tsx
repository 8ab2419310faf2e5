import { InputNumber } from 'antd'
import { useState } from 'react'
import { Button } from '@pages/ui-kit'
import { startExams } from './examRun'
import { PaperTable } from './PaperTable'
import { startExamsCacheStorage } from './startExamsCacheStorage'
import styles from './StartForm.module.css'

export function StartForm({ onCancel }: { onCancel: () => void }) {
  const isComplete = startExamsCacheStorage(({ examsFormInfo }) =>
    Boolean(examsFormInfo?.paperUid && examsFormInfo.duration),
  )
  return (
    <div className={styles.form}>
      <DurationFields />
      <PaperTable />
      <footer className={styles.footer}>
        <Button onClick={onCancel}>取消</Button>
        {/* A click on the greyed button still gets an answer: what is missing. */}
        <span onClick={startExams}>
          <Button type="primary" disabled={!isComplete}>
            确认发布
          </Button>
        </span>
      </footer>
    </div>
  )
}

function DurationFields() {
  const [time, setTime] = useState({ minutes: 0, seconds: 0 })
  function change(part: Partial<typeof time>) {
    const { minutes, seconds } = { ...time, ...part }
    setTime({ minutes, seconds })
    startExamsCacheStorage.set(({ examsFormInfo }) => ({
      examsFormInfo: { ...examsFormInfo, duration: minutes * 60 + seconds },
    }))
  }
  return (
    <div className={styles.duration}>
      考试时长设置:
      <InputNumber
        className={styles.number}
        min={0}
        max={999}
        precision={0}
        suffix="分"
        aria-label="分"
        onChange={(minutes) => change({ minutes: minutes ?? 0 })}
      />
      <InputNumber
        className={styles.number}
        min={0}
        max={60}
        precision={0}
        suffix="秒"
        aria-label="秒"
        onChange={(seconds) => change({ seconds: seconds ?? 0 })}
      />
    </div>
  )
}
