import { WindowKey } from '@shared/window-keys'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { AppUserMode } from '@pages/classroom'
import { provideTestClass } from '@pages/features/teaching/devices/testing/provideTestClass'
import { teacher } from '@pages/session/testing/openTestSession'
import { GlobalStore } from '@pages/stores/global'
import { Confirm } from '@pages/ui-kit'
import { click, draw, find, press } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { MainLayout } from './MainLayout'

const page = () => document.body.textContent
const drawWindow = () =>
  draw(
    <MemoryRouter>
      <MainLayout />
    </MemoryRouter>,
  )

let testWindow: ReturnType<typeof openTestWindow>
beforeEach(() => {
  provideTestClass()
  testWindow = openTestWindow({ cKey: WindowKey.main, width: 1248, height: 720 })
  return () => {
    testWindow.close()
    GlobalStore.set({ userInfo: null, appUserMode: null, thumbnailScreens: [] })
  }
})

test('without a teacher the window hides', () => {
  const hide = vi.spyOn(testWindow.currentWindow, 'hide')
  const { host } = drawWindow()
  expect(hide).toHaveBeenCalled()
  expect(host.textContent).toBe('')
})

for (const [name, state, shown, absent] of [
  ['a teacher', { userInfo: teacher, appUserMode: AppUserMode.login }, ['账号管理', '退出登录', '云文件'], ['去登录']],
  ['nobody signed in', { appUserMode: AppUserMode.noLogin }, ['去登录'], ['账号管理', '退出登录', '云文件']],
] as const) {
  test(`what ${name} finds in the window`, async () => {
    GlobalStore.set(state)
    drawWindow()
    click('个人信息')
    await vi.waitFor(() => expect(page()).toContain('关于'))
    expect(shown.filter((text) => !page()?.includes(text))).toEqual([])
    expect(absent.filter((text) => page()?.includes(text))).toEqual([])
  })
}

test("the title bar makes room for a student's large screen and comes back", async () => {
  GlobalStore.set({ userInfo: teacher })
  drawWindow()
  GlobalStore.set({ thumbnailScreens: [{ visible: true }] })
  await vi.waitFor(() => expect(() => find('最大化')).toThrow())

  const question = Confirm.info({ title: '其他设备请求接管' })
  await vi.waitFor(() => expect(document.activeElement!.textContent).toContain('接管'))
  press('Escape')
  expect(GlobalStore.get().thumbnailScreens, 'the key belongs to the question').toHaveLength(1)
  question.destroy()
  GlobalStore.set({ thumbnailScreens: [] })
  await vi.waitFor(() => find('最大化'))
})
