import { InputNumber } from 'antd'
import { useState } from 'react'
import { awaitAgreement, onceClassEnds, openQuestion } from '@pages/features/shared'
import { Confirm, type ConfirmProps, Radio, RadioGroup } from '@pages/ui-kit'
import styles from './askShutdownDelay.module.css'

const openWarning = (question: ConfirmProps) => openQuestion(question, Confirm.warn)

const firstDelay = { seconds: 15, min: 1, max: 600 }

/** Gives the seconds until the devices shut down, 0 for at once, or nothing when the teacher declines. */
export async function askShutdownDelay(title: string): Promise<number | undefined> {
  let delay = 0
  const question = {
    title,
    content: <ShutdownOptionsPanel onChange={(chosen) => (delay = chosen)} />,
    okText: '确 认',
    cancelText: '取 消',
  }
  return (await awaitAgreement(openWarning, question, onceClassEnds)) ? delay : undefined
}

function ShutdownOptionsPanel({ onChange }: { onChange: (delay: number) => void }) {
  const [isDelayed, setDelayed] = useState(false)
  const [seconds, setSeconds] = useState(firstDelay.seconds)

  function choose(delayed: boolean, chosenSeconds = seconds) {
    setDelayed(delayed)
    setSeconds(chosenSeconds)
    onChange(delayed ? chosenSeconds : 0)
  }

  return (
    <RadioGroup className={styles.options} value={isDelayed} onChange={(delayed) => choose(delayed)}>
      <Radio value={false}>强制关机，不进行提示</Radio>
      <Radio value>设置关机时间，并在学生机提示</Radio>
      {isDelayed && (
        <label className={styles.delay}>
          <InputNumber
            size="small"
            min={firstDelay.min}
            max={firstDelay.max}
            precision={0}
            value={seconds}
            onChange={(value) => value && choose(true, value)}
          />
          秒 后学生端将关闭
        </label>
      )}
    </RadioGroup>
  )
}
