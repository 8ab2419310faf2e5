import { useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { IconButton, useActivityStates, useFileDialogId } from '@pages/features/shared'
import { ActivityManager } from '@pages/features/teaching/activities'
import { checkHasDevices, DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { Dropdown } from '@pages/ui-kit'
import type { DeviceSelection } from '../deviceSelection'
import { RemoteAppLaunchFlow } from './applications/RemoteAppLaunchFlow'
import { toggleMute, toggleNetwork } from './classSwitches'
import { WallpaperPreviewModal } from './wallpaper/WallpaperPreviewModal'
import { RemoteOpenWebPageModal } from './web-pages/RemoteOpenWebPageModal'

type OpenDialog = { kind: 'applications' } | { kind: 'webPages' } | { kind: 'wallpaper'; picture: string }

/** What the teacher can do on the students' computers from here. */
export function RemoteCommandMenu({ selection }: { selection: DeviceSelection }) {
  const [dialog, setDialog] = useState<OpenDialog>()
  const hasDevices = GlobalStore(({ teachingDevices }) => teachingDevices.length > 0)
  const dialogId = useFileDialogId()
  useActivityStates()
  /** What is sent from a dialog may arrive when the teacher has left it and works in the next one. */
  const close = () => setDialog((current) => (current === dialog ? undefined : current))

  async function chooseWallpaper() {
    const picture = await FileOpenClient.selectOneImage(undefined, dialogId)
    if (picture) setDialog({ kind: 'wallpaper', picture })
  }
  /** The manager asks first and rejects when the teacher declines. */
  const command = (run: (devices: TeachingDevice[]) => Promise<void>) => () =>
    void run(selection.getSelectedDevices()).then(selection.clearSelect, () => {})
  const entry = (label: string, onClick: () => void) => ({ key: label, label, onClick })

  if (!hasDevices) {
    return (
      <IconButton iconName="terminal-window" onClick={() => checkHasDevices()}>
        远程命令
      </IconButton>
    )
  }
  const items = [
    entry('开机', command(DeviceManager.wakeUpDevices)),
    entry('关机', command(DeviceManager.shutdown)),
    entry('重启', () => {
      command(DeviceManager.reboot)()
      selection.clearSelect()
    }),
    ...(GLOBAL_VARS.platform === 'win32' ? [entry('清屏', command(DeviceManager.clearScreen))] : []),
    entry(
      ActivityManager.getActivity(TeachingActivityType.mute) ? '取消静音' : '静音',
      () => void toggleMute(selection),
    ),
    entry(
      ActivityManager.getActivity(TeachingActivityType.offline) ? '取消断网' : '断网',
      () => void toggleNetwork(selection),
    ),
    entry('远程启动应用', () => setDialog({ kind: 'applications' })),
    entry('远程打开网页', () => setDialog({ kind: 'webPages' })),
    entry('远程设置壁纸', () => void chooseWallpaper()),
  ]
  return (
    <>
      <Dropdown trigger={['click']} placement="bottom" menu={{ items }}>
        <IconButton iconName="terminal-window">远程命令</IconButton>
      </Dropdown>
      {dialog?.kind === 'applications' && <RemoteAppLaunchFlow selection={selection} onClose={close} />}
      {dialog?.kind === 'webPages' && <RemoteOpenWebPageModal selection={selection} onClose={close} />}
      {dialog?.kind === 'wallpaper' && <WallpaperPreviewModal picture={dialog.picture} onClose={close} />}
    </>
  )
}
