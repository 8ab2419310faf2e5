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

interface OpenDialog {
  kind: 'applications' | 'webPages'
  /** Whom the title names. The wall's selection may be cleared meanwhile by a command that took long. */
  selection: DeviceSelection
}

/** What the teacher can do on the students' computers from here. */
export function RemoteCommandMenu({ selection }: { selection: DeviceSelection }) {
  const [dialog, setDialog] = useState<OpenDialog>()
  /** A picture. It shows over the dialog that was opened while the teacher looked for it. */
  const [wallpaper, setWallpaper] = useState<string>()
  const hasDevices = GlobalStore(({ teachingDevices }) => teachingDevices.length > 0)
  const dialogId = useFileDialogId()
  useActivityStates()
  const close = () => setDialog(undefined)

  function open(kind: OpenDialog['kind']) {
    const selected = selection.getSelectedDevices()
    setDialog({ kind, selection: { ...selection, getSelectedDevices: () => selected } })
  }
  async function chooseWallpaper() {
    const picture = await FileOpenClient.selectOneImage(undefined, dialogId)
    if (picture) setWallpaper(picture)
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
    entry('远程启动应用', () => open('applications')),
    entry('远程打开网页', () => open('webPages')),
    entry('远程设置壁纸', () => void chooseWallpaper()),
  ]
  return (
    <>
      <Dropdown trigger={['click']} placement="bottom" menu={{ items }}>
        <IconButton iconName="terminal-window">远程命令</IconButton>
      </Dropdown>
      {dialog?.kind === 'applications' && <RemoteAppLaunchFlow selection={dialog.selection} onClose={close} />}
      {dialog?.kind === 'webPages' && <RemoteOpenWebPageModal selection={dialog.selection} onClose={close} />}
      {wallpaper && <WallpaperPreviewModal picture={wallpaper} onClose={() => setWallpaper(undefined)} />}
    </>
  )
}
