import { useState } from 'react'
import { MemoryRouter, Route, Routes, useNavigate } from 'react-router'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { TeachingActivityType, type TeachingActivityState, type WorkspaceClass } from '@pages/classroom'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { fileTabPaths } from '@pages/features/shared'
import { ActivityManager } from '@pages/features/teaching/activities'
import {
  classWorkspaceStore,
  type HomeworkItem,
  RootDirType,
  transferRecordsStore,
  uploadSuccessEvents,
} from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { FrozenContext } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { ChildWindowManager } from '@pages/window-system'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { createCloud } from '../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../standins/testing'
import { ClassWorkspace } from './ClassWorkspace'
import { deleteHomework } from './homework/deleteHomework'
import { downloadAllHomework } from './homework/downloads/downloadHomework'
import { showRecentPictures } from './homework/showRecentPictures'

let files: Awaited<ReturnType<typeof openTestFiles>>
beforeEach(async () => {
  files = await openTestFiles(await startStandIn(createCloud()))
  // Only uid and name are filled in, hence the cast. There is no class-3, which the test of the
  // redirect relies on.
  const workspaceClasses = ['class-1', 'class-2'].map((uid) => ({ classUid: uid, className: uid }) as WorkspaceClass)
  GlobalStore.set({ workspaceClasses })
  onTestFinished(() => {
    GlobalStore.set({ workspaceClasses: [], teachingActivityStates: [] })
    // ClassWorkspace skips its clearing when the store already names its class, so a class-1 left
    // here would carry old state into the next test.
    classWorkspaceStore.set({ classUid: undefined })
  })
})

/**
 * Undefined while no toast is shown, so a polling check simply goes on.
 */
const toast = () => document.querySelector('[role=status]')?.textContent?.trim()

/** The tab of the files at the workspace of a class. */
function openWorkspace(classUid: string) {
  // Both are assigned while the components render, so they can be used only after draw.
  let navigate!: ReturnType<typeof useNavigate>
  let hide!: (isHidden: boolean) => void
  function Page() {
    navigate = useNavigate()
    return (
      <Routes>
        <Route path={`${fileTabPaths.classWorkspace}/:id`} element={<ClassWorkspace />} />
        <Route path="*" element="own files" />
      </Routes>
    )
  }
  const pathOf = (uid: string) => `${fileTabPaths.classWorkspace}/${uid}`
  // The context lies outside the router, so hiding changes one value and leaves the workspace
  // mounted at its route.
  function Tab() {
    const [isHidden, setHidden] = useState(false)
    hide = setHidden
    return (
      <FrozenContext.Provider value={isHidden}>
        <MemoryRouter initialEntries={[pathOf(classUid)]}>
          <Page />
        </MemoryRouter>
      </FrozenContext.Provider>
    )
  }
  const { host } = draw(<Tab />)
  // hide is read once, here, while goTo looks up navigate at the call and so gets the one of the
  // latest render.
  return { host, hide, goTo: (uid: string) => navigate(pathOf(uid)) }
}

test('another class opens with its materials, an unknown one leads back to the own files', async () => {
  const { host, goTo } = openWorkspace('class-1')
  await vi.waitFor(() => expect(host.textContent).toContain('暂无资料'))
  // Moves the store away from its defaults, so that the check below proves the reset and not just
  // the initial state.
  classWorkspaceStore.set({ currentTab: 'work', homeworkSearchOptions: { searchKey: 'a' } })
  await goTo('class-2')
  await vi.waitFor(() =>
    expect(classWorkspaceStore.get()).toMatchObject({
      classUid: 'class-2',
      currentTab: 'share',
      homeworkSearchOptions: {},
    }),
  )
  // The redirect goes to the path of the own files, which the catch-all route answers here.
  await goTo('class-3')
  await vi.waitFor(() => expect(host.textContent).toBe('own files'))
})

test('an upload that finishes leaves the choice of more materials open', async () => {
  const { host } = openWorkspace('class-1')
  await vi.waitFor(() => expect(host.textContent).toContain('暂无资料'))
  classWorkspaceStore.set({ importModalVisible: true })
  await vi.waitFor(() => expect(document.body.textContent).toContain('导入到class-1'))
  // Counted before the event, so that a higher number proves that the lists were read again. Only
  // after that does it mean something that the dialog is still open.
  const requests = vi.mocked(GatewayClient.get).mock.calls.length
  uploadSuccessEvents.emit('uploadSuccess', undefined)
  await vi.waitFor(() => expect(vi.mocked(GatewayClient.get).mock.calls.length).toBeGreaterThan(requests))
  expect(document.body.textContent).toContain('导入到class-1')
})

test('the imports of the class are told until the notice is closed', async () => {
  const { ing, pending, error } = FileTransferStatus
  // For a file extraState is { classUid }, for a folder the same lies one level deeper, in {
  // extra: { classUid } }. The notice has to find the class in both.
  const upload = (status: FileTransferStatus, classUid: string, dir = false) => {
    const extra = { classUid }
    const extraState = JSON.stringify(dir ? { extra } : extra)
    return { status, dir, groupId: RootDirType.classes, extraState } as TransferRecord
  }
  // For class-1 the running file and the pending folder make 2, the counter gives 3 finished, and
  // one has failed. Nothing of class-2 may be added to these.
  transferRecordsStore.set({
    uploadRecords: [
      upload(ing, 'class-1'),
      upload(pending, 'class-1', true),
      upload(error, 'class-1'),
      upload(ing, 'class-2'),
    ],
    uploadFinishStaWithClasses: { 'class-1': 3, 'class-2': 1 },
  })
  onTestFinished(() => transferRecordsStore.set({ uploadRecords: [], uploadFinishStaWithClasses: {} }))
  const { host } = openWorkspace('class-1')
  await vi.waitFor(() => expect(host.textContent).toContain('2份文件正在导入中，3份文件导入完成，1份文件导入失败'))
  click('关闭')
  // Closing sets the finished count of the open class to 0 and leaves that of class-2 alone.
  expect(transferRecordsStore.get().uploadFinishStaWithClasses).toEqual({ 'class-1': 0, 'class-2': 1 })
})

/** Puts one file of each student into the class's folder, and gives that. */
async function handIn(fileNames: Record<string, string>) {
  // Downloads and pictures take the class from the workspace and not as an argument, so it has to
  // be open first.
  classWorkspaceStore.set({ classUid: 'class-1' })
  // { Li: 'a.txt' } becomes the folder Li with the one file a.txt in it. The size is text here, as
  // the download has to turn it into a number.
  const students = Object.entries(fileNames).map(([dirName, fileName]) => ({
    dirName,
    fileItems: [{ fileCid: fileName, fileKey: `files/${fileName}`, fileName, fileSize: '5' }],
    dirNestedItems: [],
  }))
  const [classFolder] = await GatewayClient.post<string[]>('/quendal-gateway/teaching/file/v1/dir/file/nested', {
    parentDirUid: GlobalStore.get().findRootDir(RootDirType.work)!.dirUid,
    fileItems: [],
    dirNestedItems: [{ dirName: 'class', fileItems: [], dirNestedItems: students }],
  })
  // The uid stands in for a whole HomeworkItem in the tests, since listing the files of a folder
  // needs nothing else.
  return classFolder
}

test('homework that was collected while the files were hidden is there with them', async () => {
  const { host, hide } = openWorkspace('class-1')
  await vi.waitFor(() => expect(classWorkspaceStore.get().classUid).toBe('class-1'))
  classWorkspaceStore.set({ currentTab: 'work' })
  await vi.waitFor(() => expect(host.textContent).toContain('暂无作业'))
  hide(true)
  const collection = { type: TeachingActivityType.homework } as TeachingActivityState
  // The collection begins and ends while the files are hidden. The timeout after each state gives
  // React a turn to render it; set back to back, the two could pass as no change at all.
  for (const teachingActivityStates of [[collection], []]) {
    GlobalStore.set({ teachingActivityStates })
    await new Promise((resolve) => setTimeout(resolve))
  }
  // Taken before the files show again, so only requests made from then on can satisfy the check.
  const requests = vi.mocked(GatewayClient.post).mock.calls.length
  hide(false)
  await vi.waitFor(() => expect(vi.mocked(GatewayClient.post).mock.calls.length).toBeGreaterThan(requests))
})

test('of the homework only pictures are shown beside each other, by the names of their students', async () => {
  // The stub keeps a real preview window from opening and records what it would have been given.
  const show = vi.spyOn(ChildWindowManager.getInstance(), 'show').mockReturnValue()
  onTestFinished(() => show.mockRestore())
  const classFolder = await handIn({ Li: 'a.txt', Wang: 'b.png', Zhao: 'c.JPG' })
  await showRecentPictures([{ uid: classFolder } as HomeworkItem])
  // a.txt is dropped, and the capitals of c.JPG don't keep it out. Each name joins the student's
  // folder and the file; of the address only the protocol is checked.
  const pictures = ['Wang / b.png', 'Zhao / c.JPG'].map((name) => ({ name, url: expect.stringContaining('http') }))
  expect(show).toHaveBeenCalledExactlyOnceWith('filePreview', { type: 'pictures', data: { pictures } })
})

test('homework is downloaded into a folder of the class, with one for each student', async () => {
  const classFolder = await handIn({ Li: 'a.txt' })
  // Not awaited, because the promise can't settle before the dialog is answered further down.
  void downloadAllHomework([{ uid: classFolder } as HomeworkItem])
  // The teacher goes on while the cloud lists it.
  classWorkspaceStore.set({ classUid: 'class-2' })
  // The dialog opens only after the files have been listed, so this polls until its button is
  // enabled.
  await vi.waitFor(() => expect(find('确 定').getAttribute('aria-disabled')).toBeNull())
  click('确 定')
  await vi.waitFor(() => expect(files.downloadDir).toHaveBeenCalled())
  // The name is still class-1 although class-2 is open by now, as the folder was settled before
  // the first await. Of the storage path only Li remains, and the size '5' has become 5.
  expect(files.downloadDir.mock.lastCall![0]).toMatchObject({
    name: 'class-1',
    dirPath: ['/desktop', 'class-1'],
    files: [{ fileName: 'a.txt', realPath: ['/desktop', 'class-1', 'Li'], totalSize: 5 }],
  })
})

test('deleting the folder that a collection fills ends the collection', async () => {
  const end = vi.spyOn(ActivityManager, 'endActivity').mockReturnValue({ msg: '作业收取已结束' })
  const [item] = await files.list()
  // Makes the listed folder the one that the running collection fills; the match is by dirUid
  // alone.
  GlobalStore.set({
    teachingActivityStates: [
      { type: TeachingActivityType.homework, data: { dirUid: item.uid } } as TeachingActivityState,
    ],
  })
  deleteHomework([{ ...item, dirPath: [] }])
  // Repeated until the confirmation is there to be clicked.
  await vi.waitFor(() => click('确 定'))
  // The toast of the deletion comes first, so this waits for the message that endActivity
  // returned.
  await vi.waitFor(() => expect(toast()).toBe('作业收取已结束'))
  expect(end).toHaveBeenCalledWith(TeachingActivityType.homework)
  expect((await files.list()).map(({ uid }) => uid)).not.toContain(item.uid)
})
