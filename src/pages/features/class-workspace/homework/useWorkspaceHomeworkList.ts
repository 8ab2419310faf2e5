import { useCallback, useEffect } from 'react'
import { useLocation } from 'react-router'
import { TeachingActivityType } from '@pages/classroom'
import {
  type Breadcrumb,
  classWorkspaceStore,
  fetchFileAndDirInfo,
  getClassWorkDir,
  type HomeworkItem,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { getClassBreadcrumbs, useWorkspaceList } from '../useWorkspaceList'
import { toHomeworkItems } from './toHomeworkItems'

async function fetchHomework(dirUid: string) {
  const { storageUid } = GlobalStore.get()
  const { classUid, homeworkSearchOptions } = classWorkspaceStore.get()
  const target = dirUid === classUid ? (await getClassWorkDir({ storageUid, classUid: dirUid })).dirUid : dirUid
  return toHomeworkItems(await fetchFileAndDirInfo({ dirUid: target, storageUid, ...homeworkSearchOptions }))
}

const { unSelectedHomeworkResourcesAll, refreshHomeworkResources } = classWorkspaceStore.get()

const isCollecting = () =>
  GlobalStore.get().teachingActivityStates.some(({ type }) => type === TeachingActivityType.homework)

/** A whole collection may run while the cloud files are hidden, which see only what is left of it. */
function refreshWithCollections() {
  let wasCollecting = isCollecting()
  return GlobalStore.onChange(() => {
    if (isCollecting() === wasCollecting) return
    wasCollecting = !wasCollecting
    refreshHomeworkResources()
  })
}

/** What the students of the class have handed in. */
export function useWorkspaceHomeworkList() {
  const way = (useLocation().state as { breadcrumbs?: Breadcrumb[] } | null)?.breadcrumbs
  const { searchKey, refreshKey, selected } = classWorkspaceStore((workspace) => ({
    searchKey: workspace.homeworkSearchOptions.searchKey,
    refreshKey: `${workspace.refreshHomeworkResourcesTag} ${workspace.currentTab}`,
    selected: workspace.selectedHomeworkResources,
  }))
  useEffect(refreshWithCollections, [])
  const { items, setBreadcrumb, ...list } = useWorkspaceList({
    fetchItems: fetchHomework,
    clearSelection: unSelectedHomeworkResourcesAll,
    refreshKey: [refreshKey, searchKey].join(' '),
  })

  // Whoever shows where homework is hands over the way to its folder.
  useEffect(() => {
    classWorkspaceStore.set({ homeworkSearchOptions: {} })
    setBreadcrumb([...getClassBreadcrumbs(), ...(way ?? [])])
  }, [way, setBreadcrumb])

  /** Searches all the homework of the class, whichever folder is open. */
  const setSearchKey = useCallback(
    (key: string) => {
      classWorkspaceStore.set({ homeworkSearchOptions: { searchKey: key || undefined } })
      setBreadcrumb(getClassBreadcrumbs())
    },
    [setBreadcrumb],
  )
  return {
    ...list,
    searchKey,
    setSearchKey,
    selectedResources: selected,
    resourceTableProps: {
      dataSource: items,
      rowSelection: {
        selectedRowKeys: selected.map(({ uid }) => uid),
        onChange: (_: unknown, ticked: HomeworkItem[]) =>
          classWorkspaceStore.set({ selectedHomeworkResources: ticked }),
      },
    },
  }
}
