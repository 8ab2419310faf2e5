import { useEffect, useMemo, useState } from 'react'
import { useLocation } from 'react-router'
import {
  type Breadcrumb,
  type CloudFileItem,
  cloudFilesStore,
  fetchFileAndDirInfo,
  getMyFileRootBreadcrumb,
  goToFolder,
  toCloudFileItems,
  useUploadSuccess,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { FileKind } from '@pages/ui-kit'

const { refreshResources } = cloudFilesStore.get()

/** What is in the open folder of the teacher's own files, and the ways through them. */
export function useMyFileList() {
  const place = useLocation().state as { breadcrumbs?: Breadcrumb[] } | null
  const storageUid = GlobalStore((state) => state.storageUid)
  const { breadcrumbs, resources, searchOptions, selectedResources, refreshResourcesTag } = cloudFilesStore(
    ({ breadcrumbs, resources, searchOptions, selectedResources, refreshResourcesTag }) => ({
      breadcrumbs,
      resources,
      searchOptions,
      selectedResources,
      refreshResourcesTag,
    }),
  )
  useUploadSuccess(refreshResources)
  const [loading, setLoading] = useState(false)
  const [hasFailed, setFailed] = useState(false)
  const { load, ...ways } = useMemo(() => createFileList(setLoading, setFailed), [])

  // Whoever shows where a file is hands over the way to its folder.
  useEffect(() => {
    const way = place?.breadcrumbs?.length ? place.breadcrumbs : getMyFileRootBreadcrumb()
    cloudFilesStore.set({ breadcrumbs: way, searchOptions: {}, currentTab: place?.breadcrumbs ? 'myFiles' : 'vxFiles' })
  }, [place])
  useEffect(() => {
    cloudFilesStore.get().unSelectedResourcesAll()
    void load()
  }, [place, storageUid, refreshResourcesTag, load])

  return {
    ...ways,
    breadcrumbs,
    searchOptions,
    selectedResources,
    loading,
    /** Nothing is known of the folder. */
    hasFailed: hasFailed && resources.length === 0,
    resourceTableProps: {
      dataSource: resources,
      rowSelection: {
        selectedRowKeys: selectedResources.map(({ uid }) => uid),
        onChange: (_: unknown, selected: CloudFileItem[]) => cloudFilesStore.set({ selectedResources: selected }),
      },
    },
  }
}

/** A name that is being typed outlives a refresh, such as at the end of an upload. */
function keepNaming(loaded: CloudFileItem[]): CloudFileItem[] {
  const edited = cloudFilesStore.get().resources.filter(({ edit }) => edit)
  const isEdited = ({ uid }: CloudFileItem) => edited.some((row) => row.uid === uid)
  return [
    ...edited.filter(({ isAdd }) => isAdd),
    ...loaded.map((row) => (isEdited(row) ? { ...row, edit: true } : row)),
  ]
}

function createFileList(setLoading: (isLoading: boolean) => void, setFailed: (hasFailed: boolean) => void) {
  let lastRequest = 0
  /** The way to the folder whose rows are shown. */
  let shownWay: Breadcrumb[] | undefined

  async function load() {
    const { breadcrumbs, searchOptions, resources } = cloudFilesStore.get()
    if (breadcrumbs.length === 0) return
    const request = ++lastRequest
    // Rows stay until there are new ones.
    if (resources.length === 0) setLoading(true)
    try {
      const records = await fetchFileAndDirInfo({
        dirUid: breadcrumbs.at(-1)!.key,
        searchKey: searchOptions.searchKey,
        rootDirUid: breadcrumbs[0].key,
        storageUid: GlobalStore.get().storageUid,
      })
      // The teacher may be in another folder by now.
      if (request !== lastRequest) return
      const isRefresh = !searchOptions.searchKey && shownWay?.at(-1)?.key === breadcrumbs.at(-1)!.key
      shownWay = breadcrumbs
      setFailed(false)
      const items = toCloudFileItems(records).filter(({ ext }) => ext !== FileKind.vxCloud)
      cloudFilesStore.set({ resources: isRefresh ? keepNaming(items) : items })
    } catch {
      // The client has told the teacher, who stays with the rows.
      if (request !== lastRequest) return
      setFailed(true)
      if (shownWay) cloudFilesStore.set({ breadcrumbs: shownWay })
    } finally {
      if (request === lastRequest) setLoading(false)
    }
  }

  function open(breadcrumbs: Breadcrumb[]) {
    shownWay ??= cloudFilesStore.get().breadcrumbs
    cloudFilesStore.set({ breadcrumbs, selectedResources: [] })
    void load()
  }

  return {
    load,
    /** Opens a folder of the list. */
    next(uid: string) {
      const { resources, breadcrumbs } = cloudFilesStore.get()
      const folder = resources.find((item) => item.uid === uid)
      if (folder) open(goToFolder(breadcrumbs, { key: uid, label: folder.name }))
    },
    /** Goes back to a folder on the way. */
    prev(key: string) {
      const { breadcrumbs } = cloudFilesStore.get()
      open(breadcrumbs.slice(0, breadcrumbs.findIndex((folder) => folder.key === key) + 1))
    },
    /** Searches all the files, whichever folder is open. */
    setSearchKey(key: string) {
      cloudFilesStore.set({ searchOptions: { searchKey: key || undefined } })
      open(cloudFilesStore.get().breadcrumbs.slice(0, 1))
    },
  }
}
