import type { Routes } from '../../frame/routes'
import { classes, schoolClass, unit, virtualClass } from '../../school'
import type { Sessions } from '../sessions'
import type { GatewayState } from './state'

export interface ClassRecords {
  /** Classes that each teacher keeps in the client, by the teacher's uid. */
  classesOf: Record<string, string[]>
}

/** The school's classes, which of them the teacher keeps in the client, and their students. */
export function classRoutes(state: GatewayState, { classesOf }: ClassRecords, sessions: Sessions): Routes {
  const authorised = classes.filter((one) => one !== virtualClass)

  return {
    'GET /custom/teaching/class/v3/class': ({ headers }) => {
      const kept = classesOf[sessions.teacherOf(headers)!.uid]
      return classes.filter(({ classUid }) => kept.includes(classUid))
    },
    /** These classes, and no others any more. */
    'POST /custom/teaching/class/v1/class': ({ body, headers }) => {
      classesOf[sessions.teacherOf(headers)!.uid] = body.classUids
    },
    'DELETE /custom/teaching/class/v1/class/:class': ({ params, headers }) => {
      const { uid } = sessions.teacherOf(headers)!
      const others = classesOf[uid].filter((classUid) => classUid !== params.class)
      classesOf[uid] = others.length > 0 ? others : [virtualClass.classUid]
    },

    'GET /unit/common/v1/unit/:unit/student/num': () => state.classStudents.length,
    'GET /unit/common/v1/unit/:unit/user/exist': ({ params }) => params.unit === unit.unitId,
    'GET /unit/common/v1/unit/:unit/user/auth/class': () => authorised,
    'GET /unit/common/v1/user/manager/units': () => [{ unitId: unit.unitId }],
    'GET /user/common/v1/unitId/:unit/classUid/:class/student': ({ params }) =>
      [schoolClass, virtualClass].some(({ classUid }) => classUid === params.class) ? state.classStudents : [],
  }
}
