import { afterEach, beforeEach, expect, test } from 'vitest'
import { AppUserMode, GroupOrigin, type GroupInfo } from '@pages/classroom'
import { createCloud } from '../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../standins/testing'
import { bindStore, draftMiddleware, MemoryStorage } from '..'
import { openTestStore } from '../global/testing/openTestStore'
import { createCrossTeaching } from './createCrossTeaching'
import type { CrossTeachingStoreState } from './types'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

const listPath = '/quendal-gateway/device/common/v1/group/room-1/device/all'

function openRooms(appUserMode: AppUserMode) {
  const { store: session, gateway } = openTestStore({
    cloudUrl: cloud.url,
    appUserMode,
    userInfo: { token: 'tok-1' } as never,
    localGroupInfoList: [{ groupUid: 'local-1', groupOrigin: GroupOrigin.local } as GroupInfo],
  })
  const creator = draftMiddleware(createCrossTeaching({ session: session.get(), gateway }))
  return bindStore<CrossTeachingStoreState>(new MemoryStorage(), creator, { serialization: true })
}

for (const [mode, path] of [
  [AppUserMode.login, listPath],
  [AppUserMode.noLogin, `${listPath}/cdt`],
] as const) {
  test(`the devices of a room are read from the cloud (${mode}), and stay known when that fails`, async () => {
    const rooms = openRooms(mode)
    await rooms.get().fetchWakeUpDevices('room-1')
    const known = rooms.get().wakeupDeviceMap['room-1']
    expect(known).toHaveLength(14)
    expect(known.find(({ deviceUid }) => deviceUid === 'dev-03')).toMatchObject({ clientId: 'cli-03', code: '3' })

    await cloud.set({ answers: { [`GET ${path}`]: { code: '999999', message: '失败' } } })
    await rooms.get().fetchWakeUpDevices('room-1')
    expect(rooms.get().wakeupDeviceMap['room-1']).toEqual(known)
  })
}

test('the cloud is not asked for a local room', async () => {
  const rooms = openRooms(AppUserMode.noLogin)
  await rooms.get().fetchWakeUpDevices('local-1')
  expect([await cloud.log(), rooms.get().wakeupDeviceMap]).toEqual([[], {}])
})
