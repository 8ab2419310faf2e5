import { isEqual, union } from 'lodash-es'
import { useState } from 'react'
import { MervikClient } from '@pages/channels'
import { DialogButtons, notifyUpdate, useMyFileActions } from '@pages/features/cloud-files'
import { confirmNetworkForCloudFiles, ShareClassSelect } from '@pages/features/teaching'
import {
  type CloudFileItem,
  cloudFilesStore,
  postShareRecord,
  RootDirType,
  ShareScope,
  shareScopeOptions,
  showFileToast,
  splitByType,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Modal } from '@pages/ui-kit'
import styles from './ShareToClassesModal.module.css'

const classScope = shareScopeOptions.find(({ type }) => type === ShareScope.class)!

/** The classes that all items are shared with; none when they differ. */
function findCommonClasses(items: CloudFileItem[]): string[] {
  const classes = items.map(({ shareClassUids = [] }) => shareClassUids)
  return classes.every((uids) => isEqual(uids, classes[0])) ? (classes[0] ?? []) : []
}

const taughtClassUid = () => GlobalStore.get().inClassInfo?.classInfo.classUid

/** Whoever shares during a lesson mostly means the class that sits there. */
function proposeClasses(items: CloudFileItem[]): string[] {
  const taught = GlobalStore.get().workspaceClasses.find(({ classUid }) => classUid === taughtClassUid())
  return union(findCommonClasses(items), taught ? [taught.classUid] : [])
}

/** Says what went where. */
function describeShare(items: CloudFileItem[], classUids: string[]): string {
  const { workspaceClasses } = GlobalStore.get()
  const [name] = workspaceClasses
    .filter(({ classUid }) => classUids.includes(classUid))
    .map(({ className }) => className)
  return `已下发 ${items.length} 个文件到${classUids.length === 1 && name ? name : `${classUids.length} 个班级`}`
}

/** Lets classes see the selected files. */
export function ShareToClassesModal() {
  const { currentTab, vxSelectedResources, selectedResources } = cloudFilesStore.get()
  const [items] = useState(currentTab === 'vxFiles' ? vxSelectedResources : selectedResources)
  const [classUids, setClassUids] = useState(() => proposeClasses(items))
  const hasClasses = GlobalStore((state) => state.workspaceClasses.length > 0)
  const { selectVxNeedUploadFiles } = useMyFileActions()

  function close() {
    cloudFilesStore.set({ shareModalVisible: false })
    cloudFilesStore.get().unSelectedCurrentTabVxResourcesAll()
  }

  async function share() {
    try {
      await (currentTab === 'vxFiles' ? selectVxNeedUploadFiles(items, classUids) : shareItems(items, classUids))
    } catch {
      return // The client has told the teacher; the choice stays.
    }
    MervikClient.push('file_distribution', {})
    cloudFilesStore.get().refreshCurrentTabResources()
    close()
    const taught = taughtClassUid()
    // Whatever the answer, the students who have a network hear of it.
    if (taught !== undefined && classUids.includes(taught)) await confirmNetworkForCloudFiles()
    await notifyUpdate()
    showFileToast({ msg: describeShare(items, classUids), type: 'success' })
  }

  return (
    <Modal open title="下发资料" width={548} closable={false} onClose={close}>
      <div className={styles.classes}>
        <ShareClassSelect
          defaultShareData={classScope}
          defaultClassUids={classUids}
          onChange={(_, chosen) => setClassUids(chosen)}
        />
      </div>
      <DialogButtons
        okText="确 定"
        onOk={hasClasses ? share : undefined}
        disabled={!classUids.length}
        onCancel={close}
      />
    </Modal>
  )
}

function shareItems(items: CloudFileItem[], classUids: string[]) {
  const { storageUid, findRootDir } = GlobalStore.get()
  return postShareRecord({
    initFileAllShareRecord: true,
    rootDirUid: findRootDir(RootDirType.myfile)!.dirUid,
    ...splitByType(items),
    classUids,
    storageUid,
  })
}
