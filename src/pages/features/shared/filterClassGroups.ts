import type { ClassStageGroup } from '@pages/classroom'

/** Keeps the classes whose name holds the search text, and the groups that have any. */
export const filterClassGroups = (groups: ClassStageGroup[], searchKey: string): ClassStageGroup[] =>
  groups
    .map((group) => ({ ...group, list: group.list.filter(({ className }) => className.includes(searchKey)) }))
    .filter(({ list }) => list.length > 0)
