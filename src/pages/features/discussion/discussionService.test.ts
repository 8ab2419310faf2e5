import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  type DeviceItem,
  DeviceDisplayKey,
  DeviceStatus,
  DiscussionRole,
  type InClassInfo,
  type TeachingDevice,
  type UserInfo,
} from '@pages/classroom'
import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { openTestStore } from '@pages/stores/global/testing/openTestStore'
import { parseStudentMessage, type StudentMessage } from '@shared/studentMessages'
import { createDiscussionBoard, type DiscussionBoardStoreState } from './createDiscussionBoard'
import { createDiscussionService } from './createDiscussionService'

const device = (number: number, deviceStatus = DeviceStatus.connected) =>
  ({
    teachingDeviceUid: `dev-${number}`,
    clientId: `cli-${number}`,
    bindUserName: `学生${number}`,
    ip: `10.0.0.${number}`,
    deviceStatus,
  }) as TeachingDevice
const devices = [device(1), device(2), device(3), device(4, DeviceStatus.offline)]
const seatingGroup = (uid: string, ...clientIds: string[]) =>
  ({ type: 'group', uid, name: `组${uid}`, children: clientIds.map((clientId) => ({ uid: clientId })) }) as DeviceItem
const groups = [seatingGroup('a'), seatingGroup('b', 'cli-1', 'cli-2')]

function openDiscussion({ isAllowed = true } = {}) {
  const { store: session } = openTestStore({
    inClassInfo: {} as InClassInfo,
    teachingDevices: devices,
    teachingDeviceDisplayInfoKey: DeviceDisplayKey.seat,
    userInfo: { userId: 'u-1', nickname: '', realName: '林晓雨' } as UserInfo,
  })
  const board = bindStore<DiscussionBoardStoreState>(new MemoryStorage(), draftMiddleware(createDiscussionBoard), {
    serialization: true,
  })
  const sent: { method: string; uids: string[]; params: any }[] = []
  let receive: (message: StudentMessage, device: { teachingDeviceUid: string }) => void
  const service = createDiscussionService({
    board,
    session,
    isAllowed: () => isAllowed,
    seatingItems: () => groups,
    ykr: {
      forwardToStudent: async (method, uids, params) => void sent.push({ method, uids, params }),
      onReceiveStudentNotify: (handler) => ((receive = handler), () => {}),
    },
    emitNewMessage: (uid) => expect(board.get().unReadMessageDataPool[uid]).not.toEqual([]),
    flashBoard: () => expect(sent, 'by then').not.toEqual([]),
    closeBoard() {},
    hostName: 'teacher-pc',
  })
  service.start()
  service.updateGroups(groups)
  return {
    ...service,
    board: board.get(),
    sent,
    write(groupUid: string | undefined, from = 'dev-1', more: { uid?: string; sender?: object } = {}) {
      const message = {
        uid: 'm-1',
        type: '1',
        content: '老师好',
        receiver: { uid: groupUid, name: '' },
        sendTime: Date.now(),
        ...more,
        sender: { uid: from, role: DiscussionRole.student, name: '校长', ...more.sender },
      }
      const said = parseStudentMessage({ method: 'student.discussion.sendMessage', params: { message } })
      receive(said, { teachingDeviceUid: from })
    },
    say: (content: string, uid = 'total_group') =>
      service.send(service.generateTextMessage(content, { uid, name: '' })),
  }
}

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 4, 9, 30, 10) }))
afterEach(() => vi.useRealTimers())

test("a student's message is unread in its group, moves the group up and reaches the others", () => {
  const { write, board, sent, read } = openDiscussion()
  write('b')
  const [message] = board.unReadMessageDataPool.b
  expect(board.groupList.map(({ groupUid, unReadCount }) => [groupUid, unReadCount])).toEqual([
    ['total_group', 0],
    ['b', 1],
    ['a', 0],
  ])
  expect(sent).toEqual([{ method: 'teacher.discussion.sendMessage', uids: ['dev-2', 'dev-3'], params: { message } }])

  read('b')
  expect(board.groupMessageDataPool.b).toEqual([message])
  expect(board.groupList[1]).toMatchObject({ groupUid: 'b', unReadCount: 0, latestMessage: message })
})

test('a message that names no group reaches the others, and no board', () => {
  const { write, board, sent } = openDiscussion()
  write(undefined)
  expect(board.unReadMessageDataPool).toEqual({})
  expect(sent).toMatchObject([{ uids: ['dev-2', 'dev-3'], params: { message: { content: '老师好' } } }])
})

test("a student writes once, under the student's own name and to the own group", () => {
  const { write, board, sent } = openDiscussion()
  write('total_group', 'dev-1', { sender: { uid: 'dev-2' } })
  write('total_group', 'dev-1', { sender: { role: DiscussionRole.teacher } })
  write('total_group', 'stranger')
  write('a')
  expect([board.unReadMessageDataPool, sent]).toEqual([{}, []])
  write('b')
  write('b')
  expect(board.unReadMessageDataPool.b.map(({ sender }) => [sender.name, sender.ip])).toEqual([['学生1', '10.0.0.1']])
})

test('a time stands above the first message and above each that was sent in another minute', () => {
  const { say, board, sent } = openDiscussion()
  say('一')
  say('二')
  vi.advanceTimersByTime(60_000)
  say('三')
  expect(board.groupMessageDataPool.total_group.map(({ showTime }) => showTime)).toEqual([true, false, true])
  expect(sent[0]).toMatchObject({
    uids: ['dev-1', 'dev-2', 'dev-3'],
    params: { message: { showTime: true, sender: { uid: 'u-1', name: '林晓雨', deviceName: 'teacher-pc' } } },
  })
})

test('devices are told of the whole class and of their own group', () => {
  const { notifyStudentStartDiscussion, sent } = openDiscussion()
  notifyStudentStartDiscussion(devices)
  const told = sent.map(({ uids, params }) => [uids, params.groups.map((group: any) => group.name), params.displayKey])
  expect(told).toEqual(
    expect.arrayContaining([
      [['dev-1', 'dev-2'], ['全员讨论', '组b'], DeviceDisplayKey.seat],
      [['dev-3', 'dev-4'], ['全员讨论'], DeviceDisplayKey.seat],
    ]),
  )
})

test('while discussions are turned off the teacher only keeps notes', () => {
  const { say, write, notifyStudentStartDiscussion, board, sent } = openDiscussion({ isAllowed: false })
  say('一')
  write('total_group')
  expect(notifyStudentStartDiscussion(devices)).toBe(false)
  expect([board.groupMessageDataPool.total_group.length, board.unReadMessageDataPool, sent]).toEqual([1, {}, []])
})
