/*
 * Lets the teacher pick classes and shares the selected files with them. The selection and the
 * classes ticked at the start are taken once, and share() compares the later choice with them.
 * Files of the vxFiles tab go through selectVxNeedUploadFiles; the others go through shareItems,
 * which first asks which classes have them now. After a success the resources are refreshed, the
 * dialog closes and a toast follows.
 */
import { difference, groupBy, isEqual, union } from 'lodash-es'
import { useState } from 'react'
import { MervikClient } from '@pages/channels'
import { DialogButtons, notifyUpdate, useMyFileActions } from '@pages/features/cloud-files'
import { useIsOpen } from '@pages/features/shared'
import { confirmNetworkForCloudFiles, ShareClassSelect } from '@pages/features/teaching'
import {
  type CloudFileItem,
  cloudFilesStore,
  fetchFileAndDirInfo,
  postShareRecord,
  RootDirType,
  ShareScope,
  shareScopeOptions,
  showFileToast,
  splitByType,
  toCloudFileItems,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Modal } from '@pages/ui-kit'
import styles from './ShareToClassesModal.module.css'

const classScope = shareScopeOptions.find(({ type }) => type === ShareScope.class)!

/** The classes that all items are shared with; none when they differ. */
function findCommonClasses(items: CloudFileItem[]): string[] {
  // An item without shareClassUids counts as shared with no class, and an empty selection gives an
  // empty list.
  const [first = [], ...others] = items.map(({ shareClassUids = [] }) => shareClassUids)
  return others.every((uids) => isEqual(uids, first)) ? first : []
}

/** Lets classes see the selected files. */
export function ShareToClassesModal() {
  const { currentTab, vxSelectedResources, selectedResources } = cloudFilesStore.get()
  // Held in state so that a selection that changes while the dialog is open doesn't alter what is
  // shared.
  const [items] = useState(currentTab === 'vxFiles' ? vxSelectedResources : selectedResources)
  // The starting point for telling a class that was unticked from one that was never shown.
  // Classes outside the workspace list are left out, so shareItems treats them as unseen and keeps
  // them.
  const [tickedUids] = useState(() => findCommonClasses(items).filter(isListed))
  const [classUids, setClassUids] = useState(tickedUids)
  const hasClasses = GlobalStore((state) => state.workspaceClasses.length > 0)
  const { selectVxNeedUploadFiles } = useMyFileActions()
  const isOpen = useIsOpen()

  function close() {
    cloudFilesStore.set({ shareModalVisible: false })
    cloudFilesStore.get().unSelectedCurrentTabVxResourcesAll()
  }

  async function share() {
    try {
      await (currentTab === 'vxFiles'
        ? selectVxNeedUploadFiles(items, classUids)
        : shareItems(items, classUids, tickedUids))
    } catch {
      return // The client has told the teacher; the choice stays.
    }
    // Reached only once the sharing has gone through, because the catch above returns.
    MervikClient.push('file_distribution', {})
    cloudFilesStore.get().refreshCurrentTabResources()
    if (isOpen()) close()
    // Undefined while no class is being taught; then, or if the taught class isn't among the
    // chosen, the network question is skipped.
    const taught = GlobalStore.get().inClassInfo?.classInfo.classUid
    // Whatever the answer, the students who have a network hear of it.
    if (taught !== undefined && classUids.includes(taught)) await confirmNetworkForCloudFiles()
    await notifyUpdate()
    showFileToast({ msg: '操作成功', type: 'success' })
  }

  return (
    <Modal open title="下发资料" width={548} closable={false}>
      <DialogButtons okText="确 定" onOk={hasClasses ? share : undefined} disabled={!classUids.length} onCancel={close}>
        <div className={styles.classes}>
          <ShareClassSelect
            defaultShareData={classScope}
            defaultClassUids={classUids}
            onChange={(_, chosen) => setClassUids(chosen)}
          />
        </div>
      </DialogButtons>
    </Modal>
  )
}

const isListed = (uid: string) => GlobalStore.get().workspaceClasses.some(({ classUid }) => classUid === uid)

/** Only a class that the teacher saw ticked can lose the items. */
async function shareItems(items: CloudFileItem[], classUids: string[], tickedUids: string[]) {
  const { storageUid, findRootDir } = GlobalStore.get()
  const classesNow = await findClassesNow()
  // Classes that have the item but weren't ticked at the start. The list from the dialog's items
  // stands in when the fresh one has no entry for the uid. Sorting matters because groupBy turns
  // the array into a text key, so the same classes in another order would form another group.
  const unseenOf = ({ uid, shareClassUids }: CloudFileItem) =>
    difference(classesNow.get(uid) ?? shareClassUids, tickedUids).sort()
  // A request carries one class list for all its files, hence one per group. Say a file is shared
  // with A, B and C, of which A and B were ticked, and the teacher unticks B: the choice [A]
  // joined with the unseen [C] sends A and C, and B loses the file. The requests run in turn, so a
  // failure stops the later groups but leaves the earlier ones sent.
  for (const alike of Object.values(groupBy(items, unseenOf))) {
    await postShareRecord({
      initFileAllShareRecord: true,
      rootDirUid: findRootDir(RootDirType.myfile)!.dirUid,
      ...splitByType(alike),
      classUids: union(classUids, unseenOf(alike[0])),
      storageUid,
    })
  }
}

/** Another computer may have shared some of the open folder since it was listed. */
async function findClassesNow() {
  // Asks with the open folder and search key, and needs at least one breadcrumb.
  const { breadcrumbs, searchOptions } = cloudFilesStore.get()
  const records = await fetchFileAndDirInfo({
    dirUid: breadcrumbs.at(-1)!.key,
    searchKey: searchOptions.searchKey,
    rootDirUid: breadcrumbs[0].key,
    storageUid: GlobalStore.get().storageUid,
  })
  return new Map(toCloudFileItems(records).map(({ uid, shareClassUids }) => [uid, shareClassUids]))
}
