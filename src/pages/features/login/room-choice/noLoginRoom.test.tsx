import { afterEach, expect, test, vi } from 'vitest'
import { type GroupInfo, GroupOrigin } from '@pages/classroom'
import type { PeerNode } from '@shared/channels/transfers'
import { AccNodeClient } from '@pages/channels'
import { noLoginMode } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { NoLoginRoomPage } from './NoLoginRoomPage'
import { settleChoice } from './useRoomChoice'

const room = (groupUid: string): GroupInfo => ({
  groupUid,
  groupName: `机房${groupUid}`,
  groupOrigin: GroupOrigin.local,
  teachingStatus: false,
})
const teacherIn = (groupUid: string): PeerNode => ({
  connInterfaceInfo: { macAddr: 'mac-9', localIp: '10.0.0.9' },
  appMetaData: { rule: 1, appCode: 'dravo-ykr-teacher', teaching: true, inClassInfo: { groupUid } },
})

afterEach(() => {
  GlobalStore.set({ localGroupInfoList: [], selectedGroupInfo: null })
  vi.restoreAllMocks()
})

for (const [name, listed, before, after] of [
  ['the only room is chosen', ['a'], undefined, 'a'],
  ['one of several is for the teacher to choose', ['a', 'b'], undefined, undefined],
  ['a room that is gone is no longer chosen', ['a', 'b'], 'c', undefined],
  ['a choice made before stays', ['a', 'b'], 'b', 'b'],
] as const)
  test(`where to teach: ${name}`, () =>
    expect(settleChoice(listed.map(room), before ? room(before) : null)?.groupUid).toBe(after))

test('a room that another teacher uses can’t be entered', async () => {
  GlobalStore.set({ localGroupInfoList: [room('a'), room('b')], selectedGroupInfo: room('a') })
  const enter = vi.spyOn(noLoginMode, 'enterNoLoginMode').mockReturnValue()
  const listNode = vi.spyOn(AccNodeClient, 'listNode').mockResolvedValue({ peerNodeInfos: [teacherIn('a')] })
  draw(<NoLoginRoomPage onBack={() => {}} />)
  click('确 定')
  await vi.waitFor(() => expect(document.body.textContent).toContain('该机房设备已在授课中'))
  expect(enter).not.toHaveBeenCalled()

  listNode.mockRejectedValue('offline')
  GlobalStore.get().selectGroupInfo(room('b'))
  click('确 定')
  await vi.waitFor(() => expect(enter).toHaveBeenCalledWith(true))
})
