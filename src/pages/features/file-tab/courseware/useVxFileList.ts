import { useCallback, useEffect, useRef, useState } from 'react'
import {
  type Breadcrumb,
  type CloudFileItem,
  cloudFilesStore,
  coursewareSaved,
  FileItemType,
  goToFolder,
  listVxFiles,
  maxUploadItemSize,
  toCloudFileItems,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'

const root: Breadcrumb = { label: '我的文件', key: '' }

/** What is in the open folder of the teacher's courseware, and the ways through it. */
export function useVxFileList() {
  const storageUid = GlobalStore((state) => state.storageUid)
  const { searchOptions, selectedResources, refreshTag } = cloudFilesStore((state) => ({
    searchOptions: state.vxSearchOptions,
    selectedResources: state.vxSelectedResources,
    refreshTag: state.vxRefreshResourcesTag,
  }))
  const [breadcrumbs, setBreadcrumbs] = useState([root])
  const [files, setFiles] = useState<CloudFileItem[]>()
  const [hasFailed, setFailed] = useState(false)
  /** The way to the folder whose rows are shown. */
  const shownWay = useRef(breadcrumbs)
  const parentId = breadcrumbs.at(-1)!.key
  const { searchKey } = searchOptions

  useEffect(() => {
    let isCurrent = true
    cloudFilesStore.get().unSelectedVxResourcesAll()
    listVxFiles({ parentId, searchKey }).then(
      ({ content }) => {
        if (!isCurrent) return
        shownWay.current = breadcrumbs
        setFailed(false)
        setFiles(toCloudFileItems(content ?? []))
      },
      () => {
        if (!isCurrent) return
        // The client has told the teacher, who stays with the rows.
        setFailed(true)
        setBreadcrumbs(shownWay.current)
        setFiles((shown = []) => shown)
      },
    )
    return () => void (isCurrent = false)
  }, [breadcrumbs, parentId, searchKey, refreshTag, storageUid])

  useEffect(() => coursewareSaved.on(cloudFilesStore.get().refreshVxResources), [])

  const setSearchKey = useCallback((key: string) => {
    cloudFilesStore.set({ vxSearchOptions: { searchKey: key || undefined } })
    setBreadcrumbs([root])
  }, [])

  return {
    breadcrumbs,
    searchOptions,
    selectedResources,
    loading: !files,
    /** Nothing is known of the folder. */
    hasFailed: hasFailed && !files?.length,
    /** Opens a folder of the list. */
    next(uid: string) {
      const folder = files?.find((item) => item.uid === uid)
      if (folder) setBreadcrumbs(goToFolder(breadcrumbs, { key: uid, label: folder.name }))
    },
    /** Goes back to a folder on the way. */
    prev: (key: string) => setBreadcrumbs(breadcrumbs.slice(0, breadcrumbs.findIndex((one) => one.key === key) + 1)),
    /** Searches all the courseware, whichever folder is open. */
    setSearchKey,
    resourceTableProps: {
      dataSource: files ?? [],
      rowSelection: {
        selectedRowKeys: selectedResources.map(({ uid }) => uid),
        getCheckboxProps: ({ type, fileSize }: CloudFileItem) => ({
          disabled: type === FileItemType.folder || fileSize > maxUploadItemSize,
        }),
        onChange: (_: unknown, selected: CloudFileItem[]) => cloudFilesStore.set({ vxSelectedResources: selected }),
      },
    },
  }
}
