import { isEqual } from 'lodash-es'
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

/** The classes that see each of the items; undefined when they differ. */
function findCommonClasses(items: CloudFileItem[]): string[] | undefined {
  const [first = [], ...others] = items.map(({ shareClassUids = [] }) => shareClassUids)
  return others.every((uids) => isEqual(uids, first)) ? first : undefined
}

/** Lets classes see the selected files. */
export function ShareToClassesModal() {
  const { currentTab, vxSelectedResources, selectedResources } = cloudFilesStore.get()
  const [items] = useState(currentTab === 'vxFiles' ? vxSelectedResources : selectedResources)
  const [commonClassUids] = useState(() => findCommonClasses(items))
  const [classUids, setClassUids] = useState(() => commonClassUids?.filter(isListed) ?? [])
  const hasClasses = GlobalStore((state) => state.workspaceClasses.length > 0)
  const { selectVxNeedUploadFiles } = useMyFileActions()

  function close() {
    cloudFilesStore.set({ shareModalVisible: false })
    cloudFilesStore.get().unSelectedCurrentTabVxResourcesAll()
  }

  async function share() {
    try {
      await (currentTab === 'vxFiles'
        ? selectVxNeedUploadFiles(items, classUids)
        : shareItems(items, classUids, commonClassUids))
    } catch {
      return // The client has told the teacher; the choice stays.
    }
    MervikClient.push('file_distribution', {})
    cloudFilesStore.get().refreshCurrentTabResources()
    close()
    const taught = GlobalStore.get().inClassInfo?.classInfo.classUid
    // Whatever the answer, the students who have a network hear of it.
    if (taught !== undefined && classUids.includes(taught)) await confirmNetworkForCloudFiles()
    await notifyUpdate()
    showFileToast({ msg: '操作成功', type: 'success' })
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

const isListed = (uid: string) => GlobalStore.get().workspaceClasses.some(({ classUid }) => classUid === uid)

/** Only a class that the teacher saw ticked can lose the items. */
function shareItems(items: CloudFileItem[], classUids: string[], commonClassUids?: string[]) {
  const { storageUid, findRootDir } = GlobalStore.get()
  return postShareRecord({
    initFileAllShareRecord: commonClassUids !== undefined,
    rootDirUid: findRootDir(RootDirType.myfile)!.dirUid,
    ...splitByType(items),
    classUids: [...classUids, ...(commonClassUids ?? []).filter((uid) => !isListed(uid))],
    storageUid,
  })
}
