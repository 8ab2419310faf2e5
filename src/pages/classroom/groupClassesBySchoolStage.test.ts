import { expect, test } from 'vitest'
import { groupClassesBySchoolStage } from './groupClassesBySchoolStage'
import type { WorkspaceClass } from './people'

const clazz = (fields: Partial<WorkspaceClass>) => ({ gradeCode: 1, ...fields }) as WorkspaceClass

test('classes are grouped by school stage, then by campus, each group by grade', () => {
  const groups = groupClassesBySchoolStage([
    clazz({ classUid: 'b', stageCode: 'CodeSchoolStage_0', gradeCode: 12 }),
    clazz({ classUid: 'a', campusId: 'CodeSchoolStage_0', gradeCode: 3 }),
    clazz({ classUid: 'c', stageCode: '', campusId: 'east', campusName: '东校区' }),
    clazz({ classUid: 'd', campusId: 'west', campusName: null as never }),
  ])
  expect(groups.map(({ groupName, num, list }) => [groupName, num, list.map((item) => item.classUid)])).toEqual([
    ['幼儿园', 0, []],
    ['小学', 2, ['a', 'b']],
    ['中学', 0, []],
    ['高中', 0, []],
    ['东校区', 1, ['c']],
    ['其它班级', 1, ['d']],
  ])
  expect(groups[4].list[0].groupUid).toBe('east')
})
