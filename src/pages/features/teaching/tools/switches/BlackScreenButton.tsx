import { useState } from 'react'
import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import type { BlackScreenData } from '@pages/features/teaching/activities'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import {
  askToEndActivity,
  confirmTexts,
  hasStudentsOnline,
  startActivity,
  useActivityButtonStatus,
} from './activitySwitches'
import { ActivityToolButton } from './ActivityToolButton'
import { BlackScreenSettingModal } from './BlackScreenSettingModal'

const type = TeachingActivityType.black_screen

interface BlackScreenButtonProps {
  getSelectedDevices: () => TeachingDevice[]
  clearSelect: () => void
}

export function BlackScreenButton({ getSelectedDevices, clearSelect }: BlackScreenButtonProps) {
  /** Whose screens the dialog is about, all when it is empty. They may go offline while it is open. */
  const [chosenUids, setChosenUids] = useState<string[]>()

  async function open() {
    if (!hasStudentsOnline()) return
    const selected = getSelectedDevices()
    const isMeant =
      selected.length > 0 || (await askInClass({ title: '确认对所有学生设备进行黑屏管控？', ...confirmTexts }))
    if (isMeant) setChosenUids(selected.map(({ teachingDeviceUid }) => teachingDeviceUid))
  }

  async function start(chosen: string[], data: BlackScreenData) {
    setChosenUids(undefined)
    if (chosen.length > 0) clearSelect()
    const devices = GlobalStore.get().teachingDevices.filter(
      ({ teachingDeviceUid }) => chosen.length === 0 || chosen.includes(teachingDeviceUid),
    )
    showMessage(await startActivity(type, devices, { state: { type, memberList: [], data } }))
  }

  return (
    <>
      <ActivityToolButton
        iconName="monitor"
        status={useActivityButtonStatus(type)}
        normalConfig={{ text: '黑屏管控', onClick: open }}
        applyConfig={{ text: '结束黑屏', onClick: () => askToEndActivity(type, '确认结束全部黑屏管控？') }}
      />
      {chosenUids && (
        <BlackScreenSettingModal
          onCancel={() => setChosenUids(undefined)}
          onConfirm={(data) => void start(chosenUids, data)}
        />
      )}
    </>
  )
}
