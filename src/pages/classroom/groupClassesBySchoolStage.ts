import type { WorkspaceClass } from './people'

export interface ClassStageGroup {
  /** Code of the school stage, or id of the campus. */
  groupId: string
  groupName: string
  num: number
  list: WorkspaceClass[]
}

const schoolStages = [
  ['CodeSchoolStage_4', '幼儿园'],
  ['CodeSchoolStage_0', '小学'],
  ['CodeSchoolStage_1', '中学'],
  ['CodeSchoolStage_2', '高中'],
] as const

/** The four school stages always come first, also without a class; views leave out what is empty. */
export function groupClassesBySchoolStage(classes: WorkspaceClass[]): ClassStageGroup[] {
  const groups = new Map<string, ClassStageGroup>(
    schoolStages.map(([groupId, groupName]) => [groupId, { groupId, groupName, num: 0, list: [] }]),
  )
  for (const clazz of classes) {
    const groupId = clazz.stageCode || clazz.campusId
    let group = groups.get(groupId)
    if (!group) {
      group = { groupId, groupName: clazz.campusName || '其它班级', num: 0, list: [] }
      groups.set(groupId, group)
    }
    group.num += 1
    group.list.push({ ...clazz, groupUid: groupId })
  }
  for (const { list } of groups.values()) list.sort((a, b) => a.gradeCode - b.gradeCode)
  return [...groups.values()]
}
