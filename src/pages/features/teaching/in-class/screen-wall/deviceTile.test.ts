import { expect, test } from 'vitest'
import {
  BindMode,
  BindStatus,
  DeviceDisplayKey,
  DeviceStatus,
  StudentConnectStatus,
  TeachingActivityType,
  type TeachingDevice,
} from '@pages/classroom'
import { tileCaption } from './tileCaption'
import { tileScreenContent } from './tileScreenContent'

const { black_screen, student_broadcast, mute, offline, handsUp } = TeachingActivityType
const student = {
  deviceStatus: DeviceStatus.connected,
  bindStatus: BindStatus.bind,
  bindUserName: '李沐宸',
  studentName: '李沐宸',
  bindUserStudentCode: '2024002',
  deviceCode: '',
  deviceName: 'PC-02',
  osName: '',
  ip: '10.0.0.12',
} as TeachingDevice

const running = (...types: TeachingActivityType[]) => ({ allIngTeachingTypes: types, teachingType: types[0] })

for (const [name, changes, expected, isPresenting = false] of [
  ['a live screen', {}, { screen: 'live' }],
  ['a device without a student', { bindStatus: BindStatus.unBind }, { screen: 'live' }],
  ['an offline device', { deviceStatus: DeviceStatus.offline }, { screen: 'black' }],
  [
    'a device outside of the network',
    { deviceStatus: DeviceStatus.connecting, connectStatus: StudentConnectStatus.kNoSubnetwork },
    { screen: 'noLan' },
  ],
  ['a black screen before all else', running(handsUp, black_screen), { screen: black_screen }],
  ['a viewer of a demonstration', running(student_broadcast), { screen: 'live' }],
  ['the student who demonstrates', running(student_broadcast), { screen: student_broadcast }, true],
  ['a cut network before a muted sound', running(mute, offline), { screen: 'live', badge: 'offline' }],
  ['a student who came in without login', { bindMode: BindMode.noLogin }, { screen: 'live', tag: '免登设备' }],
] as [string, Partial<TeachingDevice>, object, boolean?][]) {
  test(`a tile shows ${name}`, () => {
    const context = { isLoginMode: true, isTemporary: false, isPresenting: () => isPresenting }
    expect(tileScreenContent({ ...student, ...changes }, context)).toEqual(expected)
  })
}

const { name, seat, ip, deviceName } = DeviceDisplayKey
for (const [key, changes, text] of [
  [name, {}, '李沐宸'],
  [name, { bindStatus: BindStatus.unBind }, '10.0.0.12'],
  [name, { bindMode: BindMode.noLogin }, '10.0.0.12'],
  [seat, {}, '无编号'],
  [seat, { deviceCode: '7', bindStatus: BindStatus.unBind }, '7'],
  [ip, {}, '10.0.0.12'],
  [deviceName, {}, 'PC-02'],
] as [DeviceDisplayKey, Partial<TeachingDevice>, string][]) {
  test(`the caption for key ${key} of a device with ${JSON.stringify(changes)} is ${text}`, () =>
    expect(tileCaption({ ...student, ...changes }, key, false).text).toBe(text))
}
