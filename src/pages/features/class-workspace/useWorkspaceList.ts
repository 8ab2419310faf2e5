import { useCallback, useEffect, useRef, useState } from 'react'
import { type Breadcrumb, type CloudFileItem, useBreadcrumbs } from '@pages/files'
import { getWorkspaceClass } from './workspaceClass'

interface WorkspaceListOptions<Item> {
  /** The class itself is the uppermost folder, with its uid. */
  fetchItems: (dirUid: string) => Promise<Item[]>
  clearSelection: () => void
  /** The items are asked for again when it changes. */
  refreshKey: unknown
}

/** The class as the uppermost folder of its workspace. */
export function getClassBreadcrumbs(): Breadcrumb[] {
  const clazz = getWorkspaceClass()
  return clazz ? [{ label: clazz.className, key: clazz.classUid }] : []
}

/** What is in the open folder of a class's workspace, and the ways through it. */
export function useWorkspaceList<Item extends CloudFileItem>(options: WorkspaceListOptions<Item>) {
  const { fetchItems, clearSelection, refreshKey } = options
  const { breadcrumbs, updateBreadcrumbs, setBreadcrumb } = useBreadcrumbs(getClassBreadcrumbs())
  const [items, setItems] = useState<Item[]>([])
  const way = useRef(breadcrumbs)
  /** The way to the folder whose rows are shown. */
  const shownWay = useRef(breadcrumbs)
  const [loadedUid, setLoadedUid] = useState<string>()
  const [hasFailed, setFailed] = useState(false)
  const dirUid = breadcrumbs.at(-1)?.key ?? ''

  useEffect(() => void (way.current = breadcrumbs), [breadcrumbs])
  useEffect(() => {
    let isCurrent = true
    clearSelection()
    fetchItems(dirUid)
      .then((found) => {
        if (!isCurrent) return
        shownWay.current = way.current
        setFailed(false)
        setItems(found)
      })
      // The client has told the teacher, who stays with the rows.
      .catch(() => {
        if (!isCurrent) return
        setFailed(true)
        setBreadcrumb(shownWay.current)
      })
      .finally(() => isCurrent && setLoadedUid(dirUid))
    return () => void (isCurrent = false)
  }, [setBreadcrumb, dirUid, fetchItems, clearSelection, refreshKey])

  const prev = useCallback(
    (key: string) => setBreadcrumb((current) => current.slice(0, current.findIndex((one) => one.key === key) + 1)),
    [setBreadcrumb],
  )
  return {
    breadcrumbs,
    setBreadcrumb,
    items,
    loading: loadedUid !== dirUid,
    /** Nothing is known of the folder. */
    hasFailed: hasFailed && items.length === 0,
    /** Opens a folder of the list. */
    next(uid: string) {
      const folder = items.find((item) => item.uid === uid)
      if (folder) updateBreadcrumbs({ key: uid, label: folder.name, extra: folder.dirInfoResp?.dirType })
    },
    /** Goes back to a folder on the way. */
    prev,
  }
}
