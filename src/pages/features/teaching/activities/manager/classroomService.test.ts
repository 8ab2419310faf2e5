import { expect, onTestFinished, test } from 'vitest'
import { TeachingActivityType, teachingActivityTypeNames } from '@pages/classroom'
import { createClassroom } from '../../../../../../standins/classroom/classroom'
import { connectRpc, startStandIn } from '../../../../../../standins/testing'
import { openTestActivities, testDevice } from '../testing/openTestActivities'

test('every activity starts and ends on the devices of a running classroom service', async () => {
  const service = await startStandIn(createClassroom())
  const client = await connectRpc(`${service.url}/signal`)
  onTestFinished(async () => {
    client.socket.close()
    await service.close()
  })
  const uids = ['dev-01', 'dev-02']
  await client.call('teacher.device.addStudent', { students: uids.map((teachingDeviceUid) => ({ teachingDeviceUid })) })
  for (const uid of uids)
    await client.pushed('teacher.device.addStudentNotify', (param) => param.teachingDeviceUid === uid)

  const { manager, start } = openTestActivities({
    ws: { call: (method, param) => client.call(method, param), on: () => () => {} },
    teachingDevices: uids.map((uid) => testDevice(uid)),
  })
  for (const type of Object.values(TeachingActivityType)) {
    if (type === TeachingActivityType.exams) continue
    const name = teachingActivityTypeNames[type]
    expect(await start(type, uids)).toMatchObject({ msg: `${name}已开启`, success: true })
    expect(await manager.endActivityAsync(type)).toMatchObject({ msg: `${name}已结束` })
  }
})
