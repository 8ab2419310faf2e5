import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppUserMode, BindStatus, GroupOrigin, TeachingNoticeType, type TeachingDevice } from '@pages/classroom'
import { createCloud } from '../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../standins/testing'
import { openTestStore } from './testing/openTestStore'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

async function signedIn() {
  const world = openTestStore({ cloudUrl: cloud.url, appUserMode: AppUserMode.login })
  await world.store.get().fetchUserInfo('tok-1')
  return world
}

test('a token opens the account, and one that is no longer valid signs the teacher out', async () => {
  const { store } = await signedIn()
  expect(store.get().userInfo).toMatchObject({
    userId: 'u-1',
    userName: 'teacher1',
    realName: '林晓雨',
    token: 'tok-1',
  })
  await expect(store.get().fetchUserInfo('old')).rejects.toThrow('登录已失效')
  expect(store.get().userInfo).toBeNull()
})

test('late answers for a teacher who has signed out change nothing', async () => {
  const { store } = await signedIn()
  store.set({ deviceBindInfo: { unitId: 'unit-1' } as never })
  const { fetchUserInfo, fetchWorkspaceClasses, initStorage, cleanUserInfo } = store.get()
  const answers = Promise.all([fetchUserInfo('tok-1'), fetchWorkspaceClasses(), initStorage()])
  cleanUserInfo()
  await answers
  expect(store.get()).toMatchObject({ userInfo: null, workspaceClasses: [], storageUid: '' })
})

test('this computer learns its school and tells the classroom service; without login it asks openly', async () => {
  const { store, ws } = await signedIn()
  expect(await store.get().fetchBindingUnitInfo()).toBeUndefined()
  store
    .get()
    .updateDeviceInfo({ app: { version: '2.1', ip: '10.0.0.2' }, iot: { state: true, deviceId: 'dev-t', version: '' } })
  await store.get().fetchBindingUnitInfo()
  expect(store.get()).toMatchObject({ deviceBindInfo: { unitId: 'unit-1' }, userIsManager: false })
  expect(ws.calls).toEqual([{ method: 'device.setSchoolInfo', param: { schoolCode: '', schoolName: '晨光实验小学' } }])
  await store.get().fetchUserIsManager()
  expect(store.get().userIsManager).toBe(true)

  store.get().setNoLoginMode()
  await store.get().fetchBindingUnitInfo()
  const asked = (await cloud.log())
    .map(({ endpoint }) => endpoint)
    .filter((endpoint) => endpoint.includes('/bind/info'))
  expect(asked.map((endpoint) => endpoint.endsWith('/cdt'))).toEqual([false, true])
})

test('rooms and classes are read, and a chosen room that is gone is no longer chosen', async () => {
  const { store } = await signedIn()
  const cloudRoom = { groupUid: 'room-1', groupName: '旧名', groupOrigin: GroupOrigin.cloud, teachingStatus: false }
  store.set({ deviceBindInfo: { unitId: 'unit-1' } as never, selectedGroupInfo: cloudRoom })
  await store.get().fetchGroupInfo()
  expect(store.get().selectedGroupInfo?.groupName).toBe('一号机房')
  store.get().selectGroupInfo({ ...cloudRoom, groupUid: 'gone' })
  await store.get().fetchGroupInfo()
  expect(store.get().selectedGroupInfo).toBeNull()

  store.get().toggleWorkspaceClassesEditModalVisible(true)
  await store.get().fetchWorkspaceClasses()
  expect(store.get().workspaceClasses.map(({ classUid }) => classUid)).toEqual(['class-1'])
  expect(store.get().groupWorkspaceClasses.find(({ num }) => num > 0)?.groupName).toBe('小学')
  expect(store.get().workspaceClassesEditModalVisible, 'what the teacher ticks there is not lost').toBe(true)
  store.get().clearFileStorage()
  expect(store.get().workspaceClassesEditModalVisible, 'the next teacher begins anew').toBe(false)
})

test('the device token is asked for once at a time, unless forced', async () => {
  const { store, iot } = openTestStore()
  iot.answers['thing.service.createDeviceToken'] = { success: true, token: 'dt-1' }
  const { refreshDeviceToken } = store.get()
  await Promise.all([refreshDeviceToken(), refreshDeviceToken(), refreshDeviceToken(true)])
  expect(iot.calls).toHaveLength(2)
  expect(store.get()).toMatchObject({ deviceToken: 'dt-1', deviceTokenRefreshLoading: false })
})

test('the store follows the links to the local services', async () => {
  const { store, ws, accWs, iot } = openTestStore()
  iot.answers.getDeviceInfo = { app: { version: '2.1', ip: '10.0.0.2' }, iot: { state: true, deviceId: 'dev-t' } }
  accWs.isUp = false
  store.get().initBaseInfo()
  await vi.waitFor(() =>
    expect(store.get().device).toMatchObject({
      deviceId: 'dev-t',
      iotConnected: true,
      wsConnected: true,
      accConnected: false,
    }),
  )
  accWs.emit('Open')
  ws.emit('Close')
  expect(store.get().device).toMatchObject({
    iotConnected: false,
    wsConnected: false,
    accConnected: true,
    deviceId: 'dev-t',
  })
})

test('notices come newest first, keep their place when their text changes, and some stay closed', () => {
  const { store } = openTestStore()
  const { pushTeachingNotice, removeTeachingNotice, syncTeachingNotice } = store.get()
  const ids = () => store.get().teachingNotices.map(({ id, message }) => `${id} ${message}`)
  pushTeachingNotice({ id: 'delay', type: TeachingNoticeType.delay, message: '1' })
  pushTeachingNotice({ id: 'offline', type: TeachingNoticeType.offline, message: '2' })
  pushTeachingNotice({ id: 'delay', type: TeachingNoticeType.delay, message: '3' })
  expect(ids()).toEqual(['offline 2', 'delay 3'])

  removeTeachingNotice('delay', true)
  removeTeachingNotice('offline', true)
  pushTeachingNotice({ id: 'delay', type: TeachingNoticeType.delay, message: '4' })
  pushTeachingNotice({ id: 'offline', type: TeachingNoticeType.offline, message: '5' })
  expect(ids()).toEqual(['delay 4'])

  pushTeachingNotice({ id: 'preempt-dev-01', type: TeachingNoticeType.preemptDevice, message: '6' })
  const temporary = { deviceUid: 'dev-01', bindStatus: BindStatus.bind, bindUserUid: '' } as TeachingDevice
  store.set({ teachingDevices: [temporary] })
  syncTeachingNotice()
  expect(ids()).toEqual(['delay 4'])
})
