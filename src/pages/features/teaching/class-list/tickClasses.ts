import type { WorkspaceClass } from '@pages/classroom'

/** The ticked classes in the order of the list, with this one ticked or no longer. */
export const toggleClass = (list: WorkspaceClass[], ticked: WorkspaceClass[], { classUid }: WorkspaceClass) => {
  const uids = new Set(ticked.map((clazz) => clazz.classUid))
  if (!uids.delete(classUid)) uids.add(classUid)
  return list.filter((clazz) => uids.has(clazz.classUid))
}

export const toggleAll = (list: WorkspaceClass[], ticked: WorkspaceClass[]) => (ticked.length > 0 ? [] : list)
