/*
 * Tests the dialog for adding classes, from ticking and searching to the questions asked before
 * classes are deleted. The gateway is mocked to return three classes of one school stage, while
 * the global store holds those that the teacher already has. `openFor` sets that store, draws the
 * dialog and waits for the list, so a test can tick at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { WorkspaceClass } from '@pages/classroom'
import { miscCacheStore } from '@pages/features/shared'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, press } from '@pages/ui-kit/testing/draw'
import { AddClassModal } from './AddClassModal'

const makeClass = (className: string, defaultClass = false) =>
  ({ classUid: className, className, defaultClass, stageCode: 'CodeSchoolStage_0', gradeCode: 1 }) as WorkspaceClass
const [first, second, third] = ['一班', '二班', '三班'].map((name) => makeClass(name))

const shows = (text: string) => vi.waitFor(() => expect(document.body.textContent).toContain(text))
/**
 * Clicks the name, not the checkbox, so the click reaches the row around it.
 */
const tick = (className: string) =>
  click([...document.querySelectorAll('span')].find(({ textContent }) => textContent === className)!)

beforeEach(() => {
  vi.spyOn(GatewayClient, 'get').mockResolvedValue([first, second, third])
  return () => {
    vi.restoreAllMocks()
    GlobalStore.set({ workspaceClasses: [], deviceBindInfo: undefined })
  }
})

/**
 * Shared by the tests, but only the first one checks its calls.
 */
const onCancel = vi.fn()

async function openFor(...workspaceClasses: WorkspaceClass[]) {
  GlobalStore.set({ workspaceClasses, deviceBindInfo: { unitId: 'unit-1' } as never })
  const onConfirm = vi.fn()
  draw(<AddClassModal open onConfirm={onConfirm} onCancel={onCancel} />)
  // The heading of the group appears only after the list has loaded; ticking sooner would find no
  // names.
  await shows('小学（3）')
  return onConfirm
}

test('classes that are taken out are named before they go', async () => {
  const onConfirm = await openFor(first, second)
  // Each click turns a tick around: 一班 and 二班 were ticked and go, 三班 is added. One class stays
  // chosen, as the count further down confirms.
  for (const name of ['一班', '二班', '三班']) tick(name)
  click('确 定')
  await shows('无法恢复一班、二班')
  const question = [...document.querySelectorAll('[role=dialog]')].at(-1)!
  // The question now covers the dialog, so Escape must not reach the dialog behind it.
  press('Escape')
  expect(onCancel, 'the question keeps the dialog open').not.toHaveBeenCalled()
  click(question.querySelector('button')!)
  expect(onConfirm).not.toHaveBeenCalled()
  // The question has to be gone first, or the later Escape would still find the dialog covered.
  await vi.waitFor(() => expect(document.querySelectorAll('[role=dialog]')).toHaveLength(1))
  expect(document.body.textContent).toContain('已选中 1 个')
  press('Escape', { isComposing: true })
  expect(onCancel, 'while a word is searched for').not.toHaveBeenCalled()
  press('Escape')
  expect(onCancel).toHaveBeenCalledOnce()
})

test('the first real classes replace the default one, which is no choice of its own', async () => {
  const onConfirm = await openFor(makeClass('虚拟班级', true))
  // The default class isn't counted as chosen, so the button is disabled and the click asks
  // nothing.
  click('确 定')
  expect(document.body.textContent).not.toContain('确认添加班级？')
  tick('二班')
  click('确 定')
  await shows('【虚拟班级】的数据将会被删除')
  click('确 认')
  await vi.waitFor(() =>
    expect(onConfirm.mock.calls[0][0].map(({ className }: WorkspaceClass) => className)).toEqual(['二班']),
  )
})

test('what a search shows is changed, and the rest of the choice stays', async () => {
  const onConfirm = await openFor(first, second)
  const input = document.querySelector('input')!
  const search = (text: string) => {
    // Goes past React's tracking of the value, without which the event would be ignored.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
    input.dispatchEvent(new Event('input', { bubbles: true }))
  }
  search('三')
  await vi.waitFor(() => expect(document.body.textContent).not.toContain('一班'))
  tick('三班')
  search('四')
  await shows('没有找到相应班级')
  // A search without a match hides the footer, so there is no button to click. The choice itself
  // is kept and counts three once the search is empty.
  expect(() => click('确 定')).toThrow()
  search('')
  await shows('已选中 3 个')
  click('确 定')
  expect(onConfirm.mock.calls[0][0]).toHaveLength(3)
})

test('the choice rests while it is being saved', async () => {
  let finishSaving = () => {}
  const onConfirm = await openFor(first)
  // Stays pending until `finishSaving` is called, which holds the dialog in its saving state. The
  // second click then meets a disabled button.
  onConfirm.mockReturnValue(new Promise<void>((resolve) => (finishSaving = resolve)))
  tick('二班')
  click('确 定')
  click('确 定')
  expect(document.querySelector('[inert]')?.textContent).toContain('小学（3）')
  finishSaving()
  await vi.waitFor(() => expect(document.querySelector('[inert]')).toBeNull())
  expect(onConfirm).toHaveBeenCalledOnce()
})

test('classes of which the dialog learns late join the choice', async () => {
  await openFor(first)
  tick('二班')
  // 一班 and 二班 are ticked when 三班 turns up in the store, which makes three.
  GlobalStore.set({ workspaceClasses: [first, third] })
  await shows('已选中 3 个')
})

test('a list that cannot be loaded is not taken for a school without classes', async () => {
  // The list is in a store that outlives a test. Left filled, it would be shown in place of the
  // error.
  miscCacheStore.set({ groupingClassList: [] })
  // Only the first request fails; the reload gets the three classes again.
  vi.mocked(GatewayClient.get).mockRejectedValueOnce(new Error('请求失败'))
  GlobalStore.set({ deviceBindInfo: { unitId: 'unit-1' } as never })
  draw(<AddClassModal open onConfirm={vi.fn()} onCancel={onCancel} />)
  await shows('网络异常，请稍后重试')
  click('重新加载')
  await shows('小学（3）')

  GlobalStore.set({ deviceBindInfo: {} as never })
  draw(<AddClassModal open onConfirm={vi.fn()} onCancel={onCancel} />)
  await shows('暂无班级信息')
})
