import {
  classWorkspaceStore,
  type CloudFileItem,
  type CloudFileRecord,
  fetchFileAndDirInfo,
  RootDirType,
  type ShareRecordItem,
  toCloudFileItems,
  useUploadSuccess,
} from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { useWorkspaceList } from '../useWorkspaceList'

/** What lies in a shared folder has no record of its own. */
export type SharedItem = CloudFileItem & Partial<Pick<ShareRecordItem, 'shareRecordUid'>>

const isShareRecord = (item: SharedItem): item is ShareRecordItem => item.shareRecordUid !== undefined

const getClassShareRecords = (query: { classUid: string; rootDirUid: string }) =>
  GatewayClient.get<(CloudFileRecord & { shareRecordUid: string })[]>(
    '/quendal-gateway/teaching/file/share/v1/class/share/record',
    query,
    { expects: 'list' },
  )

async function fetchMaterials(dirUid: string): Promise<SharedItem[]> {
  const { storageUid, findRootDir } = GlobalStore.get()
  if (dirUid !== classWorkspaceStore.get().classUid) {
    return toCloudFileItems(await fetchFileAndDirInfo({ dirUid, storageUid }))
  }
  const rootDirUid = findRootDir(RootDirType.myfile)!.dirUid
  return toCloudFileItems(await getClassShareRecords({ classUid: dirUid, rootDirUid }))
}

const { refreshShareResources } = classWorkspaceStore.get()

// The dialog for more materials stays open while the list is read again, as after every upload.
const clearSelection = () => classWorkspaceStore.set({ selectedShareResources: [] })

/** What the teacher has shared with the class. */
export function useWorkspaceShareList() {
  const { refreshKey, selected } = classWorkspaceStore((workspace) => ({
    refreshKey: `${workspace.refreshShareResourcesTag} ${workspace.currentTab}`,
    selected: workspace.selectedShareResources,
  }))
  useUploadSuccess(refreshShareResources)
  const { items, ...list } = useWorkspaceList({
    fetchItems: fetchMaterials,
    clearSelection,
    refreshKey,
  })
  return {
    ...list,
    selectedResources: selected,
    resourceTableProps: {
      dataSource: items,
      // Only what was shared as a whole can be taken back.
      rowSelection: items.some(isShareRecord)
        ? {
            selectedRowKeys: selected.map(({ uid }) => uid),
            onChange: (_: unknown, ticked: SharedItem[]) =>
              classWorkspaceStore.set({ selectedShareResources: ticked.filter(isShareRecord) }),
          }
        : undefined,
    },
  }
}
