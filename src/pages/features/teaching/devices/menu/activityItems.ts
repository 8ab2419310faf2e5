import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import type { ActivityMessage } from '../runningClass'
import { askTakeOver } from './askTakeOver'
import type { DeviceMenuItem, DeviceMenuTools } from './deviceMenuTools'

interface TextItem extends DeviceMenuItem {
  label: string
}

interface ActivityItems {
  type: TeachingActivityType
  /** Without it, it is started elsewhere. */
  start?: TextItem
  end: TextItem
  /** One device presents, and only there the activity is ended. */
  hasPresenter?: boolean
}

const { student_broadcast, black_screen, mute, remoteControl, take_over_teacher, offline, faceTime } =
  TeachingActivityType

/** What the menu offers to start and to end on the devices, by activity. */
export function activityItems(tools: DeviceMenuTools, devices: TeachingDevice[], isFullScreenView: boolean) {
  const { partners, manager, mervik, showMessage } = tools
  const { activities } = partners
  const [device] = devices
  const isOne = devices.length === 1

  const tell = async (result: Promise<ActivityMessage | undefined>) => {
    const { msg, type } = (await result) ?? {}
    if (msg) showMessage({ msg, type })
  }
  const join = (type: TeachingActivityType, members = devices) =>
    void tell(activities.quickActivity('join', members, type))
  const exit = (type: TeachingActivityType) => void tell(activities.quickActivity('exit', devices, type))
  const end = (type: TeachingActivityType) => void activities.endActivity(type)
  const start = async (type: TeachingActivityType, members: TeachingDevice[]) => {
    if (await activities.createActivity(type, { devices: members })) await tell(activities.startActivity(type, members))
  }

  async function takeOver() {
    const others = await askTakeOver(tools, device)
    if (others) await start(take_over_teacher, [device, ...others])
  }

  const items: (ActivityItems | false)[] = [
    isOne && {
      type: student_broadcast,
      start: { key: '2', label: '学生演示', onClick: () => void start(student_broadcast, [device]) },
      end: { key: 'endStudentBroadcast', label: '结束学生演示', onClick: () => end(student_broadcast) },
      hasPresenter: true,
    },
    {
      type: black_screen,
      start: { key: 'blackScreen', label: '黑屏', onClick: () => join(black_screen) },
      end: { key: 'endBlackScreen', label: '结束黑屏', onClick: () => exit(black_screen) },
    },
    manager.isEnableMute() && {
      type: mute,
      start: { key: 'mute', label: '静音', onClick: () => join(mute) },
      end: { key: 'endMute', label: '取消静音', onClick: () => exit(mute) },
    },
    isOne && {
      type: remoteControl,
      start: {
        key: 'remoteControl',
        label: '远程控制',
        onClick() {
          mervik.push('remote_control')
          join(remoteControl, [device])
        },
      },
      end: { key: 'remoteControl', label: '退出远程', onClick: () => end(remoteControl) },
    },
    isOne && {
      type: take_over_teacher,
      start: { key: 'takeOverTeacher', label: '接管教师机', onClick: () => void takeOver() },
      end: { key: 'endTakeOverTeacher', label: '取消接管', onClick: () => end(take_over_teacher) },
      hasPresenter: true,
    },
    {
      type: offline,
      start: { key: 'offline', label: '断网', onClick: () => join(offline) },
      end: { key: 'endOffline', label: '取消断网', onClick: () => exit(offline) },
    },
    isOne && {
      type: faceTime,
      start: isFullScreenView
        ? undefined
        : { key: 'startFaceTime', label: '语音通话', onClick: () => join(faceTime, [device]) },
      end: {
        key: 'endFaceTime',
        label: isFullScreenView ? '结束通话' : '结束语音通话',
        onClick: () => end(faceTime),
      },
    },
  ]

  return items.flatMap((offered) => {
    if (!offered) return []
    const { type, hasPresenter } = offered
    if (devices.every(({ allIngTeachingTypes }) => allIngTeachingTypes?.includes(type))) {
      const mayEnd = !hasPresenter || activities.findMember(device.teachingDeviceUid, type)?.isUp
      return mayEnd ? [{ ...offered.end, isEnding: true }] : []
    }
    return offered.start && devices.every((one) => activities.canJoinActivity(one, type)) ? [offered.start] : []
  })
}
