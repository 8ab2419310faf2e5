import {
  BindMode,
  BindStatus,
  DeviceStatus,
  StudentConnectStatus,
  TeachingActivityType,
  type TeachingDevice,
} from '@pages/classroom'
import { getShownTeachingType } from '@pages/features/teaching/devices/operations/deviceActivity'

const { black_screen, remoteControl, handsUp, student_broadcast, take_over_teacher, mute, offline } =
  TeachingActivityType

/** What covers a screen, the most important first. */
const coveringActivities = [black_screen, remoteControl, handsUp, student_broadcast, take_over_teacher] as const
export type CoveringActivity = (typeof coveringActivities)[number]

export interface TileScreenContent {
  /** Nothing: the screen area stays empty. */
  screen?: 'black' | 'noLan' | 'live' | CoveringActivity
  tag?: '临时设备' | '免登设备'
  badge?: 'mute' | 'offline'
}

export interface TileContext {
  isLoginMode: boolean
  isTemporary: boolean
  /** The device presents in an activity of that type. */
  isPresenting(type: TeachingActivityType): boolean
}

export function tileScreenContent(device: TeachingDevice, context: TileContext): TileScreenContent {
  const running = device.allIngTeachingTypes ?? []
  const badge = running.includes(offline) ? 'offline' : running.includes(mute) ? 'mute' : undefined
  if (device.deviceStatus !== DeviceStatus.connected) {
    return { screen: device.connectStatus === StudentConnectStatus.kNoSubnetwork ? 'noLan' : 'black', badge }
  }
  if (device.bindStatus !== BindStatus.bind && device.bindStatus !== BindStatus.unBind) return { badge }

  const covering = coveringActivities.find((type) => {
    const isForAll = type !== student_broadcast && type !== take_over_teacher
    return running.includes(type) && (isForAll || context.isPresenting(type))
  })
  if (covering) return { screen: covering, badge }
  return { screen: 'live', tag: getShownTeachingType(device) ? undefined : tagOf(device, context), badge }
}

function tagOf({ bindStatus, bindMode }: TeachingDevice, { isTemporary, isLoginMode }: TileContext) {
  if (isTemporary) return '临时设备'
  if (isLoginMode && bindStatus === BindStatus.bind && bindMode === BindMode.noLogin) return '免登设备'
}
