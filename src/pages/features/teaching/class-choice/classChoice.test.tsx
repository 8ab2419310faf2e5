/*
 * Tests how a class and a room get chosen, by themselves or by the teacher, and what the page says
 * while one is missing. Each test starts from a global store with three classes in two school
 * stages, one room and no choice. The tests draw the components and then check the page's text,
 * its radio buttons or the store. The last one draws the whole configuration with a replaced store
 * getter to play a failed and a repeated load.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import {
  AppUserMode,
  type DeviceInfo,
  groupClassesBySchoolStage,
  type GroupInfo,
  type WorkspaceClass,
} from '@pages/classroom'
import { TeachingConfigCacheStore } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { removeToast } from '@pages/ui-kit/toast/showToast'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { Configuration } from './Configuration'
import { TeachingClasses } from './TeachingClasses'

const makeClass = (className: string, stage: number) =>
  ({ classUid: className, className, stageCode: `CodeSchoolStage_${stage}`, gradeCode: 1 }) as WorkspaceClass
const classes = [makeClass('三年级1班', 0), makeClass('三年级2班', 0), makeClass('初一1班', 1)]
const makeRoom = (groupName: string) => ({ groupUid: groupName, groupName }) as GroupInfo

const page = () => document.body.textContent
const shows = (text: string) => vi.waitFor(() => expect(page()).toContain(text))

beforeEach(() => {
  GlobalStore.set({
    userPermissionInfo: { isUserInBindingShool: true },
    deviceBindInfo: { unitId: 'unit-1' } as never,
    workspaceClasses: classes,
    groupWorkspaceClasses: groupClassesBySchoolStage(classes),
    groupInfoList: [makeRoom('一号机房')],
    selectedGroupInfo: null,
  })
  // The remembered class lives in a store of its own, so a choice made by one test would reach the
  // next if it weren't cleared.
  TeachingConfigCacheStore.set({ selectedClazz: undefined })
  return () => {
    removeToast()
    GlobalStore.set({ workspaceClasses: [], groupWorkspaceClasses: [], groupInfoList: [], deviceBindInfo: undefined })
  }
})

test('the only room is chosen by itself; when it is gone, the teacher chooses another', async () => {
  draw(<TeachingClasses refreshPageData={vi.fn()} />)
  await vi.waitFor(() => expect(GlobalStore.get().selectedGroupInfo?.groupName).toBe('一号机房'))
  // Neither new room is the chosen one, and with two of them there is no single room to fall back
  // on.
  GlobalStore.set({ groupInfoList: [makeRoom('二号机房'), makeRoom('三号机房')] })
  await vi.waitFor(() => expect(GlobalStore.get().selectedGroupInfo).toBeNull())
  await shows('请选择授课机房')
})

test('the default class is chosen by itself, a real one only by the teacher', async () => {
  for (const defaultClass of [true, false]) {
    // Each pass has its own uid, so the two passes don't share a class.
    const workspaceClasses = [{ ...classes[0], classUid: `only-${defaultClass}`, defaultClass }]
    GlobalStore.set({ workspaceClasses, groupWorkspaceClasses: groupClassesBySchoolStage(workspaceClasses) })
    const { redraw } = draw(<TeachingClasses refreshPageData={vi.fn()} />)
    // A real class is unchecked from the start. Without this pause the check for `false` would
    // pass before a wrong automatic choice could show.
    await new Promise((resolve) => setTimeout(resolve, 50))
    const isChosen = () => document.querySelector('[role=radio]')?.getAttribute('aria-checked')
    await vi.waitFor(() => expect(isChosen()).toBe(String(defaultClass)))
    // Takes the first drawing away, since the query above reads the first radio button on the
    // page.
    redraw(null)
  }
})

test('what is not chosen yet is said instead of starting', async () => {
  // Two rooms keep the page from choosing one, so both choices are open at first and the message
  // names both. After the class is ticked only the room is left.
  GlobalStore.set({ groupInfoList: [makeRoom('一号机房'), makeRoom('二号机房')] })
  draw(<TeachingClasses refreshPageData={vi.fn()} />)
  click('进入授课')
  await shows('请先选择授课班级及机房')
  click(document.querySelector('[role=radio]')!)
  await vi.waitFor(() => expect(document.querySelector('[aria-checked=true]')).not.toBeNull())
  click('进入授课')
  await shows('请先选择授课机房')
})

test('a class that the teacher no longer has is not chosen', () => {
  TeachingConfigCacheStore.set({ selectedClazz: makeClass('毕业班', 0) })
  draw(<TeachingClasses refreshPageData={vi.fn()} />)
  expect(document.querySelector('button[aria-disabled]')?.textContent).toBe('进入授课')
})

test('a search shows its classes without their groups', async () => {
  draw(<TeachingClasses refreshPageData={vi.fn()} />)
  expect(page()).toContain('小学（2）')
  const input = document.querySelector('input')!
  // React tracks the value set through its own property on the element and ignores an input event
  // without a change. The setter of the prototype goes past that tracking.
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, '1班')
  input.dispatchEvent(new Event('input', { bubbles: true }))
  await vi.waitFor(() => expect(page()).not.toContain('小学（'))
  // `1班` is in 三年级1班 and 初一1班 but not in 三年级2班, which leaves two.
  expect([...document.querySelectorAll('[role=radio]')]).toHaveLength(2)
})

test('a computer without a school gets its guide once the network is back', async () => {
  const { device } = GlobalStore.get()
  const state = { ...GlobalStore.get(), device: { deviceId: 'dev-t' } as DeviceInfo, deviceBindInfo: undefined }
  // The first load fails and shows the error; the second, after the click, succeeds. As the
  // binding has no `unitId`, the guide follows.
  const fetchUserInfo = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined)
  const get = vi.spyOn(GlobalStore, 'get')
  get.mockReturnValue({
    ...state,
    fetchUserInfo,
    fetchUserIsManager: vi.fn(),
    fetchBindingUnitInfo: async () => ({}),
  } as never)
  GlobalStore.set({ appUserMode: AppUserMode.login, device: state.device, deviceBindInfo: undefined })
  // The cleanup of `beforeEach` resets neither the mode nor the device, so this test puts them
  // back itself.
  onTestFinished(() => {
    get.mockRestore()
    GlobalStore.set({ appUserMode: null, device })
  })
  draw(<Configuration />)
  await shows('网络异常，请稍后重试')
  click('重新加载')
  await shows('请按以下步骤操作，完成上课前的准备哟')
})
