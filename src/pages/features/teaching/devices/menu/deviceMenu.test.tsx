import type { ReactElement } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import {
  BindStatus,
  type DeviceItem,
  type DeviceItemManager,
  DeviceStatus,
  TeachingActivityType,
  type TeachingDevice,
} from '@pages/classroom'
import { openTestDevices } from '../testing/openTestDevices'
import { createDeviceMenu } from './createDeviceMenu'

afterEach(() => vi.unstubAllGlobals())

const online = { deviceStatus: DeviceStatus.connected, bindStatus: BindStatus.bind }
const device = (number: number, more: Partial<TeachingDevice> = {}) =>
  ({ teachingDeviceUid: `dev-${number}`, clientId: `cli-${number}`, ...online, ...more }) as TeachingDevice
const { black_screen, faceTime, student_broadcast } = TeachingActivityType
const tile = (number: number) => ({ type: 'normal', uid: `cli-${number}` }) as DeviceItem

function openMenu(deviceItems: DeviceItem[] = [], platform = 'linux') {
  vi.stubGlobal('GLOBAL_VARS', { platform })
  const world = openTestDevices()
  const seating = {
    getAllDeviceItems: () => deviceItems,
    isLock: () => true,
    putGroupChildren: async (items: DeviceItem[], target: DeviceItem, added: DeviceItem[]) => [
      ...items,
      { ...target, children: added },
    ],
    setDeviceItems: vi.fn(),
    createGroup: vi.fn(async () => {}),
  }
  world.tools.partners.seating = seating as Partial<DeviceItemManager> as DeviceItemManager
  world.tools.partners.screenRecord = {
    startStudentScreenRecord: async () => {},
    stopStudentScreenRecord() {},
    clearRecords() {},
  }
  const build = createDeviceMenu({
    ...world.tools,
    manager: world.manager,
    screenRecordInfo: () => null,
    askAboutRecording: async () => true,
    askGroupName: async () => '一组',
  })
  const labels = (...args: Parameters<typeof build>) =>
    build(...args).map(({ label }) => (typeof label === 'string' ? label : (label as ReactElement).props.children))
  return { ...world, seating, build, labels }
}

const common = ['重启', '关机', '黑屏', '静音', '断网']

for (const [name, args, labels] of [
  ['nothing', [[]], ['刷新', '重新排列']],
  [
    'one device',
    [[device(1)]],
    [...common, '学生演示', '远程控制', '语音通话', '接管教师机', '设置分组', '屏幕监视', '退出课堂'],
  ],
  ['two devices', [[device(1), device(2)]], [...common, '设置分组', '屏幕监视', '退出课堂']],
  ['an offline device', [[device(1), device(2, { deviceStatus: DeviceStatus.offline })]], ['开机', '设置分组']],
  [
    'a device without a student',
    [[device(1, { bindStatus: 0 }), device(2, { bindStatus: 0 })]],
    [...common, '设置分组', '屏幕监视', '免登录进入'],
  ],
  [
    'devices with a black screen',
    [[1, 2].map((number) => device(number, { allIngTeachingTypes: [black_screen] }))],
    ['重启', '关机', '静音', '断网', '结束黑屏', '设置分组', '屏幕监视', '退出课堂'],
  ],
  [
    'a student watched large',
    [[device(1)], true, true, true],
    ['保存快照', '录制', '黑屏', '静音', '断网', '学生演示', '远程控制', '接管教师机'],
  ],
  [
    'a student who is being called',
    [[device(1, { allIngTeachingTypes: [faceTime] })], true, true, true],
    ['保存快照', '录制', '黑屏', '静音', '断网', '学生演示', '远程控制', '结束通话', '接管教师机'],
  ],
  ['an offline student watched large', [[device(1, { deviceStatus: 1 })], true, true, true], ['保存快照', '录制']],
] as [string, Parameters<ReturnType<typeof createDeviceMenu>>, string[]][]) {
  test(`the menu of ${name}`, () => expect(openMenu().labels(...args)).toEqual(labels))
}

test('screens are cleared on Windows only, and a demonstration is ended where it is shown', () => {
  const { labels, tools } = openMenu([], 'win32')
  const watching = device(1, { allIngTeachingTypes: [student_broadcast] })
  expect(labels([watching])).toContain('清屏')
  expect(labels([watching])).not.toContain('结束学生演示')
  tools.partners.activities.findMember = () => ({ teachingDeviceUid: 'dev-1', uid: '', isUp: true })
  expect(labels([watching])).toContain('结束学生演示')
})

test('devices are put into a group of the seating chart, or into a new one', async () => {
  const group = { type: 'group', uid: 'g1', name: '二组', children: [tile(3)] } as DeviceItem
  const { build, seating, labels } = openMenu([group, tile(1), tile(2)])
  const entries = build([device(1)]).find(({ key }) => key === 'settingGroup')!.children!
  expect(entries.map(({ label }) => label)).toEqual(['二组', '创建分组'])
  for (const { onClick } of entries) onClick!()
  await vi.waitFor(() => expect(seating.createGroup).toHaveBeenCalledWith('一组', [tile(1)]))
  expect(seating.setDeviceItems).toHaveBeenCalledWith([group, tile(2), { ...tile(3), children: [tile(1)] }])
  expect(labels([device(3)])).not.toContain('设置分组')
})

test('a student takes the computer over only when the teacher agrees, and alone unless wanted', async () => {
  const { build, tools, answers } = openMenu()
  const start = vi.fn(async () => ({}))
  tools.partners.activities.createActivity = async () => ({}) as never
  tools.partners.activities.startActivity = start
  const takeOver = () => build([device(1)]).find(({ key }) => key === 'takeOverTeacher')!.onClick!()
  answers.agrees = false
  takeOver()
  await new Promise((resolve) => setTimeout(resolve))
  expect(start).not.toHaveBeenCalled()
  answers.agrees = true
  takeOver()
  await vi.waitFor(() => expect(start).toHaveBeenCalledWith(TeachingActivityType.take_over_teacher, [device(1)]))
})

test('four screens at most are watched at once, and none during a broadcast', () => {
  const { build, store, happened, tools } = openMenu()
  const watch = () =>
    build([1, 2, 3, 4, 5, 6].map((n) => device(n))).find(({ key }) => key === 'screenDetail')!.onClick!()
  watch()
  expect(store.get().thumbnailScreens).toHaveLength(4)
  expect(happened.at(-1)).toBe('toast "当前最多只支持4个设备"')
  store.set({ thumbnailScreens: [] })
  tools.partners.activities.getActivity = () => ({}) as never
  watch()
  expect(store.get().thumbnailScreens).toEqual([])
  expect(happened.at(-1)).toBe('toast "广播活动中，不支持屏幕监视"')
})
