import { DatePicker, TimePicker } from 'antd'
import dayjs, { type Dayjs } from 'dayjs'
import { useState } from 'react'
import { BlackScreenType } from '@pages/classroom'
import type { BlackScreenData } from '@pages/features/teaching/activities'
import { Button, Modal, Radio, RadioGroup, showMessage } from '@pages/ui-kit'
import styles from './BlackScreenSettingModal.module.css'

const { normal, custom } = BlackScreenType

/** The devices need that long to learn of it. */
const minUnlockMs = 15_000
const usualMinutes = 10

interface BlackScreenSettingModalProps {
  onCancel: () => void
  onConfirm: (setting: BlackScreenData) => void
}

/** Asks how long the students' screens stay black. */
export function BlackScreenSettingModal({ onCancel, onConfirm }: BlackScreenSettingModalProps) {
  const [setting, setSetting] = useState<BlackScreenData>({ type: normal })

  function confirm() {
    if (setting.type === custom && setting.time! - Date.now() < minUnlockMs) {
      return void showMessage({ msg: '解锁时间至少间隔 15s', type: 'warning' })
    }
    onConfirm(setting)
  }

  return (
    <Modal open title="黑屏设置" width={548} closable={false}>
      <BlackScreenForm setting={setting} onChange={setSetting} />
      <div className={styles.footer}>
        <Button onClick={onCancel}>取 消</Button>
        <Button type="primary" onClick={confirm}>
          确 定
        </Button>
      </div>
    </Modal>
  )
}

interface BlackScreenFormProps {
  setting: BlackScreenData
  onChange: (setting: BlackScreenData) => void
}

function BlackScreenForm({ setting: { type, time }, onChange }: BlackScreenFormProps) {
  const choose = (chosen: BlackScreenType) =>
    onChange(
      chosen === custom ? { type: custom, time: dayjs().add(usualMinutes, 'minute').valueOf() } : { type: normal },
    )
  return (
    <RadioGroup className={styles.form} value={type} onChange={choose}>
      <Radio value={normal}>手动解锁</Radio>
      <div className={styles.timed}>
        <Radio value={custom}>定时解锁</Radio>
        {type === custom && (
          <UnlockTime value={dayjs(time)} onChange={(date) => onChange({ type: custom, time: date.valueOf() })} />
        )}
      </div>
    </RadioGroup>
  )
}

/** Two pickers without footers: anything higher doesn't fit into the window. */
function UnlockTime({ value, onChange }: { value: Dayjs; onChange: (value: Dayjs) => void }) {
  const change = (day: Dayjs, clock: Dayjs) =>
    onChange(day.hour(clock.hour()).minute(clock.minute()).second(clock.second()))
  return (
    <>
      <DatePicker
        allowClear={false}
        showNow={false}
        minDate={dayjs()}
        value={value}
        onChange={(day) => day && change(day, value)}
      />
      <TimePicker
        allowClear={false}
        showNow={false}
        value={value}
        // What is picked counts at once, without the picker's own button.
        needConfirm={false}
        onCalendarChange={(clock) => clock && change(value, clock as Dayjs)}
        onChange={(clock) => clock && change(value, clock)}
      />
    </>
  )
}
