import type { Routes } from '../../frame/routes'
import { schoolClass, unit } from '../../school'
import type { GatewayState } from './state'

/** The school's classes, which of them the teacher keeps in the client, and their students. */
export function classRoutes(state: GatewayState, records: { keptClasses: string[] }): Routes {
  const authorised = [
    schoolClass,
    { ...schoolClass, classUid: 'class-2', className: '三年级(2)班', studentCount: 0 },
    { ...schoolClass, classUid: 'class-3', className: '四年级(1)班', gradeCode: 4, studentCount: 0 },
  ]

  return {
    'GET /custom/teaching/class/v3/class': () =>
      authorised.filter(({ classUid }) => records.keptClasses.includes(classUid)),
    'POST /custom/teaching/class/v1/class': ({ body }) => {
      records.keptClasses = [...new Set([...records.keptClasses, ...body.classUids])]
    },
    'DELETE /custom/teaching/class/v1/class/:class': ({ params }) => {
      records.keptClasses = records.keptClasses.filter((classUid) => classUid !== params.class)
    },

    'GET /unit/common/v1/unit/:unit/student/num': () => state.classStudents.length,
    'GET /unit/common/v1/unit/:unit/user/exist': ({ params }) => params.unit === unit.unitId,
    'GET /unit/common/v1/unit/:unit/user/auth/class': () => authorised,
    'GET /unit/common/v1/user/manager/units': () => [{ unitId: unit.unitId }],
    'GET /user/common/v1/unitId/:unit/classUid/:class/student': ({ params }) =>
      params.class === schoolClass.classUid ? state.classStudents : [],
  }
}
