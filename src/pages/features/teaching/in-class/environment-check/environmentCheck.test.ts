import { expect, test } from 'vitest'
import { DeviceStatus, TeachingActivityType, type TeachingDevice, type TeachingNotice } from '@pages/classroom'
import { createEnvDetectNotices } from './createEnvDetectNotices'
import { toStudentDelayRows } from './delayRows'
import { findDeviceProblems, findNetworkProblems } from './deviceProblems'
import { createStatisticsPairing, getVideoQualitySide, VideoQualitySide } from './videoQuality'

const { connected, offline } = DeviceStatus
const device = (changes: Partial<TeachingDevice>) =>
  ({ studentName: '李沐宸', ip: '10.0.0.12', deviceStatus: connected, ...changes }) as TeachingDevice

test('other versions, lost devices and foreign networks are problems', () => {
  const devices = [
    device({ appInfo: { version: '1.0' } }),
    device({ appInfo: { version: '0.9' }, ip: '10.0.0.13' }),
    device({ deviceStatus: offline, offlineTime: Date.now() - 61_000, studentName: '' }),
    device({ deviceStatus: offline, offlineTime: Date.now() - 1000, connectStatus: 2003 }),
    device({ deviceStatus: offline, connectStatus: 2004 }),
  ]
  expect(findDeviceProblems(devices, '1.0').map(({ message }) => message)).toEqual([
    '学生端版本为0.9与教师端不一致',
    '设备离线',
  ])
  expect(findNetworkProblems(devices).map(({ message }) => message)).toEqual([
    '不在同一局域网',
    'IP 地址和 Mac 地址不匹配',
  ])
})

test('pictures that take more than 60 ms are late', () => {
  const statistics = [60, 61, 101].map((rtt, index) => ({ teachingDeviceUid: `dev-${index}`, frame: { rtt } }))
  expect(toStudentDelayRows([...statistics, {}], [device({ teachingDeviceUid: 'dev-1' })])).toEqual([
    { name: '李沐宸', ipAddress: '10.0.0.12', rtt: 61 },
    { name: '未知用户', ipAddress: '默认IP', rtt: 101 },
    { name: '未知用户', ipAddress: '默认IP', rtt: undefined },
  ])
})

const { student, teacher, both, none } = VideoQualitySide
const { student_broadcast, teacher_broadcast } = TeachingActivityType
const presenter = device({ uid: 's-1', teachingType: student_broadcast })
for (const [name, types, devices, shown, side] of [
  ['nothing runs', [], [presenter], false, none],
  ['the teacher broadcasts', [teacher_broadcast], [presenter], false, student],
  ['a student shows others', [student_broadcast], [presenter, device({})], false, student],
  ['a student shows others and the teacher', [student_broadcast], [presenter, device({})], true, both],
  ['a student shows the teacher', [student_broadcast], [presenter], true, teacher],
] as const) {
  test(`whose picture is measured while ${name}`, () =>
    expect(
      getVideoQualitySide({
        teachingActivityStates: types.map((type) => ({ type })),
        teachingDevices: [...devices],
        thumbnailScreen: { visible: shown, student: shown ? presenter : null },
      }),
    ).toBe(side))
}

test('statistics of both sides are joined as soon as both have come', () => {
  const sides: VideoQualitySide[] = []
  const { takeStudent, takeTeacher } = createStatisticsPairing(({ side }) => sides.push(side))
  takeStudent([])
  takeStudent([])
  takeTeacher([])
  takeTeacher([])
  expect(sides).toEqual([student, student, teacher, both, teacher])
})

test('the teacher hears of delays after ten minutes, and again only with news', () => {
  const notices: TeachingNotice[] = []
  const inClassInfo = { teachingDuration: 600 }
  let known = 0
  const { updateDelayNotice } = createEnvDetectNotices(
    {
      get: () => ({
        inClassInfo: inClassInfo as never,
        pushTeachingNotice: (notice) => void notices.push(notice),
        removeTeachingNotice: () => void notices.splice(0),
      }),
    },
    () => known,
  )
  const rows = (count: number) => Array.from({ length: count }, () => ({ name: '', ipAddress: '' }))
  updateDelayNotice(rows(2))
  expect(notices).toEqual([])
  inClassInfo.teachingDuration = 601
  updateDelayNotice(rows(2))
  known = 2
  updateDelayNotice(rows(2))
  expect(notices.map(({ message }) => message)).toEqual(['检测到 2 台设备屏幕延迟，可尝试重连设备网络'])
  updateDelayNotice([])
  expect(notices).toEqual([])
})
