import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import { DeviceBindState, type DeviceBindInfo, type InClassInfo, type WorkspaceClass } from '@pages/classroom'
import { enableCreateFolder, enableRename } from '@pages/features/cloud-files/operations/nameEditing'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { cloudFilesStore } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { draw } from '@pages/ui-kit/testing/draw'
import { createCloud } from '../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../standins/testing'
import { FileRoutes } from './FileRoutes'
import { useMyFileList } from './my-files/useMyFileList'
import { FileSideBar } from './side-bar/FileSideBar'

const drawOnPage = (content: React.ReactElement) => draw(<MemoryRouter>{content}</MemoryRouter>).host

for (const [who, bindStatus, isMember, shown] of [
  ['an unbound computer', DeviceBindState.unbind, true, '请在【授课】Tab中完成设备绑定方可查看'],
  ['a teacher of another school', DeviceBindState.bind, false, '请先联系管理员'],
] as const) {
  test(`${who} sees no files`, () => {
    onTestFinished(() => {
      vi.restoreAllMocks()
      GlobalStore.set({ deviceBindInfo: undefined, userPermissionInfo: {} })
    })
    vi.spyOn(GatewayClient, 'get').mockResolvedValue([])
    GlobalStore.set({
      deviceBindInfo: { bindStatus } as DeviceBindInfo,
      userPermissionInfo: { isUserInBindingShool: isMember },
    })
    expect(drawOnPage(<FileRoutes />).textContent).toContain(shown)
  })
}

test('the class that is taught comes first; it and the default class stay', () => {
  onTestFinished(() => GlobalStore.set({ workspaceClasses: [], inClassInfo: null }))
  GlobalStore.set({
    workspaceClasses: ['a', 'b', 'c'].map(
      (uid) => ({ classUid: uid, className: `class ${uid}`, defaultClass: uid === 'a' }) as WorkspaceClass,
    ),
    inClassInfo: { classInfo: { classUid: 'c' } } as InClassInfo,
  })
  const entries = [...drawOnPage(<FileSideBar />).querySelectorAll('[role=link]')].slice(1)
  expect(entries.map((entry) => [entry.textContent, Boolean(entry.querySelector('button'))])).toEqual([
    ['class c', false],
    ['class a', false],
    ['class b', true],
  ])
})

async function openList() {
  await openTestFiles(await startStandIn(createCloud()))
  cloudFilesStore.set({ resources: [] })
  let list!: ReturnType<typeof useMyFileList>
  function List() {
    list = useMyFileList()
    return null
  }
  drawOnPage(<List />)
  await vi.waitFor(() => expect(names()).toContain('教学素材'))
  const openMaterials = () => list.next(cloudFilesStore.get().resources.find(({ name }) => name === '教学素材')!.uid)
  return { list, openMaterials }
}

const names = () => cloudFilesStore.get().resources.map(({ name }) => name)
const way = () => cloudFilesStore.get().breadcrumbs.map(({ label }) => label)

test('a folder that gives no answer is not entered', async () => {
  const { openMaterials } = await openList()
  const rows = names()
  vi.spyOn(GatewayClient, 'post').mockRejectedValueOnce(new Error('timeout'))
  openMaterials()
  expect(way()).toEqual(['我的文件', '教学素材'])
  await vi.waitFor(() => expect(way()).toEqual(['我的文件']))
  expect(names()).toEqual(rows)
})

test('names that are being typed outlive a refresh, and no other folder', async () => {
  const { openMaterials } = await openList()
  const edited = () => cloudFilesStore.get().resources.flatMap(({ name, edit }) => (edit ? [name] : []))
  enableRename(cloudFilesStore.get().resources[0])
  enableCreateFolder()
  const typed = edited()
  expect(typed).toHaveLength(2)

  const shown = cloudFilesStore.get().resources
  cloudFilesStore.get().refreshResources()
  await vi.waitFor(() => expect(cloudFilesStore.get().resources).not.toBe(shown))
  expect(edited()).toEqual(typed)

  openMaterials()
  await vi.waitFor(() => expect(edited()).toEqual([]))
})

test('a search covers all folders, and a late answer for a folder left before is dropped', async () => {
  const { list, openMaterials } = await openList()
  const { post } = GatewayClient
  let answerLate = () => {}
  let askAgain!: () => Promise<unknown>
  vi.spyOn(GatewayClient, 'post').mockImplementationOnce(async (...request) => {
    askAgain = () => post(...request)
    const answer = await askAgain()
    await new Promise<void>((resolve) => (answerLate = resolve))
    return answer as never
  })
  openMaterials()
  list.setSearchKey('png')
  await vi.waitFor(() => expect(names()).toEqual(['分蛋糕.png']))
  expect(way()).toEqual(['我的文件'])
  answerLate()
  await askAgain()
  expect(names()).toEqual(['分蛋糕.png'])
})
