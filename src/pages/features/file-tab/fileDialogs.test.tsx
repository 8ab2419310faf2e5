import { MemoryRouter } from 'react-router'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { InClassInfo, WorkspaceClass } from '@pages/classroom'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { type ClassActivities, provideRunningClass, type RunningClass } from '@pages/features/teaching/devices'
import { cloudFilesStore, createDir, listVxFiles, toCloudFileItems } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { createCloud } from '../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../standins/testing'
import { MoveToModal } from './moving/MoveToModal'
import { ShareToClassesModal } from './sharing/ShareToClassesModal'

let files: Awaited<ReturnType<typeof openTestFiles>>
beforeEach(async () => {
  files = await openTestFiles(await startStandIn(createCloud()))
  return () => cloudFilesStore.set({ selectedResources: [], vxSelectedResources: [] })
})

const drawDialog = (dialog: React.ReactElement) => draw(<MemoryRouter>{dialog}</MemoryRouter>)
const findFile = async (name: string) => (await files.list()).find((item) => item.name === name)!

test('files and courseware are shared with the ticked classes, and those that see them already are ticked', async () => {
  onTestFinished(() => GlobalStore.set({ workspaceClasses: [] }))
  const classOf = (classUid: string) => ({ classUid, className: classUid }) as WorkspaceClass
  GlobalStore.set({ workspaceClasses: [classOf('class-1'), classOf('class-2')] })
  async function share(tick: string) {
    const { redraw } = drawDialog(<ShareToClassesModal />)
    const rows = [...document.querySelectorAll('[role=dialog] div')]
    click(rows.findLast(({ textContent }) => textContent === tick)!)
    click('确 定')
    await vi.waitFor(() => expect(cloudFilesStore.get().shareModalVisible).toBe(false))
    redraw(null)
  }
  const name = '欢迎使用.txt'
  for (const tick of ['class-1', 'class-2']) {
    cloudFilesStore.set({ shareModalVisible: true, currentTab: 'myFiles', selectedResources: [await findFile(name)] })
    await share(tick)
  }
  expect((await findFile(name)).shareClassUids).toEqual(['class-1', 'class-2'])

  const [courseware] = toCloudFileItems((await listVxFiles({ parentId: '' })).content!)
  cloudFilesStore.set({ shareModalVisible: true, currentTab: 'vxFiles', vxSelectedResources: [courseware] })
  await share('class-1')
  expect((await findFile(courseware.name)).shareClassUids).toEqual(['class-1'])
})

test('during a lesson its class is ticked', async () => {
  onTestFinished(() => GlobalStore.set({ workspaceClasses: [], inClassInfo: null }))
  const classInfo = { classUid: 'class-2', className: '三年级(2)班' } as WorkspaceClass
  GlobalStore.set({ workspaceClasses: [classInfo], inClassInfo: { classInfo } as InClassInfo })
  const selectedResources = [await findFile('欢迎使用.txt')]
  cloudFilesStore.set({ shareModalVisible: true, currentTab: 'myFiles', selectedResources })
  const activities: Partial<ClassActivities> = { getActivity: () => undefined }
  provideRunningClass({ activities } as RunningClass)
  drawDialog(<ShareToClassesModal />)
  click('确 定')
  await vi.waitFor(() => expect(cloudFilesStore.get().shareModalVisible).toBe(false))
  expect((await findFile('欢迎使用.txt')).shareClassUids).toEqual(['class-2'])
})

test('a folder is moved into any other, but not into itself', async () => {
  const root = cloudFilesStore.get().breadcrumbs[0].key
  await createDir({ parentDirUid: root, dirName: 'moved', rootDirUid: root, storageUid: 'storage-1' })
  cloudFilesStore.set({ moveModalVisible: true, selectedResources: [await findFile('moved')] })
  drawDialog(<MoveToModal />)
  const folders = () => [...document.querySelectorAll('.ant-tree-title')]
  await vi.waitFor(() => expect(folders().map(({ textContent }) => textContent)).toEqual(['我的文件', '教学素材']))
  expect(find('移动到此').hasAttribute('aria-disabled')).toBe(true)
  click(folders()[1])
  click('移动到此')
  await vi.waitFor(() => expect(cloudFilesStore.get().moveModalVisible).toBe(false))
  expect((await files.list((await findFile('教学素材')).uid)).map(({ name }) => name)).toContain('moved')
})
