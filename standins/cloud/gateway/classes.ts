import type { Routes } from '../../frame/routes'
import { classes, schoolClass, unit, virtualClass } from '../../school'
import type { GatewayState } from './state'

/** The school's classes, which of them the teacher keeps in the client, and their students. */
export function classRoutes(state: GatewayState, records: { keptClasses: string[] }): Routes {
  const authorised = classes.filter((one) => one !== virtualClass)

  return {
    'GET /custom/teaching/class/v3/class': () =>
      classes.filter(({ classUid }) => records.keptClasses.includes(classUid)),
    /** These classes, and no others any more. */
    'POST /custom/teaching/class/v1/class': ({ body }) => {
      records.keptClasses = body.classUids
    },
    'DELETE /custom/teaching/class/v1/class/:class': ({ params }) => {
      const others = records.keptClasses.filter((classUid) => classUid !== params.class)
      records.keptClasses = others.length > 0 ? others : [virtualClass.classUid]
    },

    'GET /unit/common/v1/unit/:unit/student/num': () => state.classStudents.length,
    'GET /unit/common/v1/unit/:unit/user/exist': ({ params }) => params.unit === unit.unitId,
    'GET /unit/common/v1/unit/:unit/user/auth/class': () => authorised,
    'GET /unit/common/v1/user/manager/units': () => [{ unitId: unit.unitId }],
    'GET /user/common/v1/unitId/:unit/classUid/:class/student': ({ params }) =>
      [schoolClass, virtualClass].some(({ classUid }) => classUid === params.class) ? state.classStudents : [],
  }
}
