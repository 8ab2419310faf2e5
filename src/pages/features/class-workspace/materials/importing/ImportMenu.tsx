import { MervikClient } from '@pages/channels'
import { fileUploadSelection, type UploadOptions } from '@pages/features/cloud-files'
import { confirmNetworkForCloudFiles } from '@pages/features/teaching'
import { classWorkspaceStore, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Button, ChevronDownSmallIcon, Dropdown } from '@pages/ui-kit'
import { useShareRecordActions } from '../useShareRecordActions'

/** Ways for files to reach the class. Its students fetch them over the network. */
export function ImportMenu() {
  const { importFile } = useShareRecordActions()
  const items = [
    {
      key: 'files',
      label: '本地文件导入',
      onClick: () => importWith(() => uploadWith(fileUploadSelection.selectUploadFiles)),
    },
    {
      key: 'folders',
      label: '本地文件夹导入',
      onClick: () => importWith(() => uploadWith(fileUploadSelection.selectUploadDir)),
    },
    { key: 'own', label: '我的文件导入', onClick: () => importWith(importFile) },
  ]
  return (
    <Dropdown trigger={['click']} placement="bottomLeft" menu={{ items, style: { minWidth: 160 } }}>
      <Button>
        导入 <ChevronDownSmallIcon />
      </Button>
    </Dropdown>
  )
}

async function importWith(choose: () => unknown) {
  if (!(await confirmNetworkForCloudFiles(classWorkspaceStore.get().classUid))) return
  MervikClient.push('upload_path_preference', {})
  void choose()
}

/** Once the files are in the cloud, they are shared with the class that the uploads name. */
const uploadWith = (select: (options: UploadOptions) => Promise<void>) =>
  select({
    groupId: RootDirType.classes,
    parentDirUid: GlobalStore.get().findRootDir(RootDirType.myfile)!.dirUid,
    extraState: { classUid: classWorkspaceStore.get().classUid },
  })
