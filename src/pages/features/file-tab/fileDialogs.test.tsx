import { MemoryRouter } from 'react-router'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { WsClient } from '@pages/channels'
import type { InClassInfo, WorkspaceClass } from '@pages/classroom'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { type ClassActivities, provideRunningClass, type RunningClass } from '@pages/features/teaching/devices'
import { cloudFilesStore, createDir, listVxFiles, postShareRecord, splitByType, toCloudFileItems } from '@pages/files'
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

const tick = (className: string) =>
  click([...document.querySelectorAll('[role=dialog] div')].findLast(({ textContent }) => textContent === className)!)

test('files and courseware are shared with the ticked classes, and those that see them already are ticked', async () => {
  onTestFinished(() => GlobalStore.set({ workspaceClasses: [] }))
  const classOf = (classUid: string) => ({ classUid, className: classUid }) as WorkspaceClass
  GlobalStore.set({ workspaceClasses: [classOf('class-1'), classOf('class-2')] })
  async function share(className: string) {
    const { redraw } = drawDialog(<ShareToClassesModal />)
    tick(className)
    click('确 定')
    expect(document.querySelector('[inert]')?.textContent, 'more ticks would come too late').toContain(className)
    await vi.waitFor(() => expect(cloudFilesStore.get().shareModalVisible).toBe(false))
    redraw(null)
  }
  const name = '欢迎使用.txt'
  for (const className of ['class-1', 'class-2']) {
    cloudFilesStore.set({ shareModalVisible: true, currentTab: 'myFiles', selectedResources: [await findFile(name)] })
    await share(className)
  }
  expect((await findFile(name)).shareClassUids).toEqual(['class-1', 'class-2'])

  // Another computer shares it after it was listed here.
  const listed = await findFile(name)
  const byOther = { initFileAllShareRecord: false, rootDirUid: '', storageUid: '', classUids: ['class-3'] }
  await postShareRecord({ ...byOther, ...splitByType([listed]) })
  cloudFilesStore.set({ shareModalVisible: true, selectedResources: [listed] })
  await share('class-1')
  expect((await findFile(name)).shareClassUids!.toSorted()).toEqual(['class-2', 'class-3'])

  const [courseware] = toCloudFileItems((await listVxFiles({ parentId: '' })).content!)
  cloudFilesStore.set({ shareModalVisible: true, currentTab: 'vxFiles', vxSelectedResources: [courseware] })
  await share('class-1')
  expect((await findFile(courseware.name)).shareClassUids).toEqual(['class-1'])
})

for (const [what, shares, left] of [
  [
    'with different classes',
    [['class-1'], ['class-2']],
    [
      ['class-1', 'class-3'],
      ['class-2', 'class-3'],
    ],
  ],
  [
    'with a class that is not listed',
    [['class-9'], ['class-9']],
    [
      ['class-3', 'class-9'],
      ['class-3', 'class-9'],
    ],
  ],
] as const) {
  test(`files shared ${what} begin with none ticked, and no class loses them`, async () => {
    onTestFinished(() => GlobalStore.set({ workspaceClasses: [], inClassInfo: null }))
    const classes = ['class-1', 'class-2', 'class-3'].map(
      (uid) => ({ classUid: uid, className: uid }) as WorkspaceClass,
    )
    GlobalStore.set({ workspaceClasses: classes, inClassInfo: { classInfo: classes[2] } as InClassInfo })
    provideRunningClass({ activities: { getActivity: () => undefined } as Partial<ClassActivities> } as RunningClass)
    vi.spyOn(WsClient, 'call').mockResolvedValue(undefined)
    const own = async () => (await files.list()).slice(0, 2)
    const share = { initFileAllShareRecord: true, rootDirUid: '', storageUid: '' }
    for (const [index, item] of (await own()).entries()) {
      await postShareRecord({ ...share, ...splitByType([item]), classUids: [...shares[index]] })
    }
    cloudFilesStore.set({ shareModalVisible: true, currentTab: 'myFiles', selectedResources: await own() })
    drawDialog(<ShareToClassesModal />)
    expect(find('确 定').hasAttribute('aria-disabled')).toBe(true)
    tick('class-3')
    click('确 定')
    await vi.waitFor(() => expect(document.querySelector('[role=status]')?.textContent).toContain('操作成功'))
    expect((await own()).map(({ shareClassUids }) => shareClassUids!.toSorted())).toEqual(left)
  })
}

test('a folder is moved into any other, but not into itself', async () => {
  const root = cloudFilesStore.get().breadcrumbs[0].key
  await createDir({ parentDirUid: root, dirName: 'moved', rootDirUid: root, storageUid: 'storage-1' })
  cloudFilesStore.set({ moveModalVisible: true, selectedResources: [await findFile('moved')] })
  drawDialog(<MoveToModal />)
  const folders = () => [...document.querySelectorAll('.ant-tree-title')]
  await vi.waitFor(() =>
    expect(folders().map(({ textContent }) => textContent)).toEqual(['我的文件', '教学素材', '口算练习']),
  )
  expect(find('移动到此').hasAttribute('aria-disabled')).toBe(true)
  click(folders()[1])
  click('移动到此')
  await vi.waitFor(() => expect(cloudFilesStore.get().moveModalVisible).toBe(false))
  expect((await files.list((await findFile('教学素材')).uid)).map(({ name }) => name)).toContain('moved')
})

test('a move closes only the dialog that it came from', async () => {
  cloudFilesStore.set({ moveModalVisible: true, selectedResources: [await findFile('欢迎使用.txt')] })
  const { redraw } = drawDialog(<MoveToModal />)
  await vi.waitFor(() => click([...document.querySelectorAll('.ant-tree-title')][1]))
  click('移动到此')
  click('取 消')
  redraw(null)
  cloudFilesStore.set({ moveModalVisible: true })
  await vi.waitFor(() => expect(cloudFilesStore.get().selectedResources, 'they are moved').toEqual([]))
  expect(cloudFilesStore.get().moveModalVisible).toBe(true)
})
