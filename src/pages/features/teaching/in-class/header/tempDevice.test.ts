import { expect, test } from 'vitest'
import type { TeachingDevice } from '@pages/classroom'
import { createTempDeviceAdding } from './createTempDeviceAdding'

function openRoom(names: string[], reply: object | Error = { studentDeviceIotID: 'iot-9' }) {
  const sent: unknown[] = []
  const toasts: string[] = []
  const addDevice = createTempDeviceAdding({
    store: {
      get: () => ({
        teachingDevices: names.map((bindUserName) => ({ bindUserName }) as TeachingDevice),
        teacherDevice: { netInfos: [{ ipAddress: '10.0.0.10' }] } as TeachingDevice,
        inClassInfo: { teachingUid: 't-1', classInfo: { classUid: 'class-1', className: '三(1)' } } as never,
      }),
    },
    ws: {
      async call(method, param) {
        sent.push([method, param])
        if (reply instanceof Error) throw reply.message
        return reply
      },
    },
    gateway: { post: async (_, data) => void sent.push(data) as never },
    showMessage: ({ msg }) => void toasts.push(msg),
  })
  return { addDevice, sent, toasts }
}

test('a device without a name is numbered and joins the class', async () => {
  const { addDevice, sent, toasts } = openRoom(['临时设备3', '李沐宸'])
  const first = addDevice({ ip: '10.0.0.50', name: '' })
  expect(await addDevice({ ip: '10.0.0.51', name: '' })).toBe(false) // One at a time.
  expect(await first).toBe(true)
  expect(sent).toEqual([
    [
      'teacher.device.addTempDevice',
      { netInfos: { ipAddress: '10.0.0.50', netMask: '' }, classUid: 'class-1', className: '三(1)' },
    ],
    { teachingUid: 't-1', bindUserName: '临时设备2', clientId: 'iot-9' },
  ])
  expect(toasts).toEqual(['设备已添加'])
})

for (const [toast, device, reply] of [
  ['该设备名已存在', { ip: '10.0.0.50', name: 'A-1' }],
  ['该IP为教师设备，无法添加', { ip: '10.0.0.10', name: '' }],
  ['添加失败', { ip: '10.0.0.50', name: '' }, { errorCode: 3 }],
  ['设备不在线', { ip: '10.0.0.50', name: '' }, new Error('设备不在线')],
] as const) {
  test(`a device that can't join is told: ${toast}`, async () => {
    const { addDevice, toasts } = openRoom(['A-1'], reply)
    expect([await addDevice(device), toasts]).toEqual([false, [toast]])
  })
}
