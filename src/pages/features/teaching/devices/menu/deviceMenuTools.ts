import type { ReactNode } from 'react'
import type { DeviceManager } from '@pages/classroom'
import type { ScreenRecordInfo } from '@pages/stores/cross-teaching'
import type { DeviceTools } from '../manager/deviceTools'

export interface DeviceMenuItem {
  key: string
  label: ReactNode
  onClick?: () => void
  disabled?: boolean
  /** Ends what runs. */
  isEnding?: boolean
  children?: DeviceMenuItem[]
}

export interface DeviceMenuTools extends Pick<
  DeviceTools,
  'store' | 'partners' | 'mervik' | 'showMessage' | 'ask' | 'fileOpen'
> {
  manager: Pick<
    DeviceManager,
    | 'bind'
    | 'unBind'
    | 'reboot'
    | 'wakeUpDevices'
    | 'shutdown'
    | 'clearScreen'
    | 'saveSnapshot'
    | 'fetchNewDevices'
    | 'isEnableMute'
  >
  screenRecordInfo(): ScreenRecordInfo | null | undefined
  /** As `ask`; the question goes when the recording ends by itself. */
  askAboutRecording: DeviceTools['ask']
  /** Nothing: the teacher declined. */
  askGroupName(): Promise<string | undefined>
}
