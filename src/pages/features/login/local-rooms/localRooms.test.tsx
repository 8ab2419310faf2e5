/*
 * Takes the room dialog through its real stores, with the driver, the node list and the host's
 * address range replaced by mocks. The first test follows one room from creation to deletion, the
 * second types into the address fields and the third checks when closing asks first. Timers are
 * real here, so waitFor has to bridge the 500 ms before the first poll. The dialog is unmounted
 * before it is opened again, because the search and the opened name belong to one mount.
 */
import { flushSync } from 'react-dom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AccNodeClient, AccWsClient } from '@pages/channels'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import LocalRoomDialog from './LocalRoomDialog'
import { localRoomActions } from './localRoomActions'
import { localRoomDialog, localRoomDialogStore } from './localRoomDialogStore'

/**
 * PC-02 comes first on purpose: the table sorts by name, so the order on screen differs from the
 * order found.
 */
const nodes = ['PC-02', 'PC-01'].map((hostname, index) => ({
  connInterfaceInfo: { macAddr: `mac-${index}`, localIp: `10.0.0.${index}` },
  appMetaData: { rule: 0 as const, appCode: 'dravo-ykr-student', hostname },
}))

beforeEach(() => {
  vi.spyOn(AccWsClient, 'call').mockResolvedValue({})
  // Has to return a function, since the search calls it as its unsubscribe when the dialog
  // unmounts.
  vi.spyOn(AccWsClient, 'on').mockReturnValue(() => {})
  vi.spyOn(AccNodeClient, 'listNode').mockResolvedValue({ peerNodeInfos: nodes })
  window.osHelper = { getIpRange: () => [['10.0.0.1', '10.0.0.254', '10.0.0.2', '255.255.255.0']] }
})
afterEach(() => {
  vi.restoreAllMocks()
  delete (window as Partial<Window>).osHelper
  // The stores outlive a test. A room left behind would make the next default name 本地机房2.
  GlobalStore.set({ localGroupInfoList: [], selectedGroupInfo: null })
})

const rooms = () => GlobalStore.get().localGroupInfoList ?? []
const devicesOf = (groupUid: string) =>
  CrossTeachingStore.get().wakeupDeviceMap[groupUid].map(({ deviceName }) => deviceName)
const isOff = (label: string) => find(label).getAttribute('aria-disabled') === 'true'

test('a room is made of the devices found, changed, and deleted again', async () => {
  localRoomDialog.openForNewRoom()
  const { redraw } = draw(<LocalRoomDialog />)
  // A new room has a name from the start but no ticked device yet, so only the first poll enables
  // the button.
  expect(isOff('确认创建')).toBe(true)
  await vi.waitFor(() => expect(isOff('确认创建')).toBe(false))
  expect(document.body.textContent).toContain('共2台，已选2台')
  click('确认创建')
  const [room] = rooms()
  expect(room).toMatchObject({ groupName: '本地机房1', groupOrigin: '1', teachingStatus: false })
  expect(devicesOf(room.groupUid)).toEqual(['PC-02', 'PC-01'])

  // Unmounting disposes of the first search, so it can't write into the dialog opened next.
  redraw(null)
  GlobalStore.get().selectGroupInfo(room)
  localRoomDialog.openForRoom(room)
  redraw(<LocalRoomDialog />)
  const firstRow = document.querySelector('.ant-table-row')!
  expect(firstRow.textContent).toContain('PC-01')
  // Unticks PC-01. The room opened with both of its devices ticked, and no search starts by itself
  // for an existing room.
  click(firstRow.querySelector('input')!)
  click('修改名称')
  const name = document.querySelector<HTMLInputElement>('input[maxlength="20"]')!
  name.value = ' 三楼机房 '
  // React's onBlur listens for focusout at the root, so the event has to bubble. The editor trims
  // the blanks around the name.
  name.dispatchEvent(new FocusEvent('focusout', { bubbles: true }))
  await vi.waitFor(() => expect(document.body.textContent).toContain('三楼机房'))
  click('确认修改')
  expect(rooms()).toEqual([{ ...room, groupName: '三楼机房' }])
  // The room was chosen before the edit, so the choice must carry the new name as well.
  expect(GlobalStore.get().selectedGroupInfo).toEqual(rooms()[0])
  expect(devicesOf(room.groupUid)).toEqual(['PC-02'])

  localRoomActions.deleteGroup(rooms()[0])
  await vi.waitFor(() => click('确 认'))
  await vi.waitFor(() => expect(rooms()).toEqual([]))
  // The entry for the deleted room remains as an empty list.
  expect(devicesOf(room.groupUid)).toEqual([])
})

test('the address fields hold what is typed, however quickly, and the search takes it', async () => {
  localRoomDialog.openForNewRoom()
  draw(<LocalRoomDialog />)
  const field = document.querySelector<HTMLInputElement>('input[placeholder="请输入"]')!
  await vi.waitFor(() => expect(field.value).toBe('0.1'))
  // React overrides `value` on the element to notice changes. The prototype's setter goes around
  // that, so the input event counts as typing.
  const setText = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!
  for (const key of '2.99') {
    // The first key replaces 0.1, the later ones are added: 2, 2., 2.9, 2.99. flushSync renders
    // after each key, so the next one reads the current text.
    setText.call(field, (field.value === '0.1' ? '' : field.value) + key)
    flushSync(() => field.dispatchEvent(new Event('input', { bubbles: true })))
  }
  expect(field.value).toBe('2.99')
  // The field holds only the last two numbers. With the network's 10.0 before them, 2.99 becomes
  // 10.0.2.99.
  expect(localRoomDialogStore.get().ipRangeSearchParams.slice(0, 2)).toEqual(['10.0.2.99', '10.0.0.254'])
})

test('only what the teacher has changed is asked about before a new room is dropped', async () => {
  localRoomDialog.openForNewRoom()
  const { redraw } = draw(<LocalRoomDialog />)
  const isOpen = () => localRoomDialogStore.get().localGroupManageVisible
  await vi.waitFor(() => expect(document.body.textContent).toContain('已选2台'))
  // Both ticks come from the search and the name is the suggested one, so nothing counts as
  // changed and the dialog closes without a question.
  click('关闭')
  expect(isOpen()).toBe(false)

  redraw(null)
  localRoomDialog.openForNewRoom()
  redraw(<LocalRoomDialog />)
  await vi.waitFor(() => expect(document.body.textContent).toContain('已选2台'))
  // A click on a checkbox counts as a change by hand, so closing now asks and the dialog stays
  // open.
  click(document.querySelector('.ant-table-row input')!)
  click('关闭')
  await vi.waitFor(() => expect(document.body.textContent).toContain('放弃修改？'))
  expect(isOpen()).toBe(true)
})
