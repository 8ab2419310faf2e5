import { isEqual } from 'lodash-es'
import { GlobalStore } from '@pages/stores/global'

/** Who of the class sits at a device, and who doesn't. */
export const useStudentAttendance = () =>
  GlobalStore(({ inClassInfo, teachingDevices }) => {
    const students = inClassInfo?.students ?? []
    const joined = new Set(teachingDevices.map(({ bindUserUid }) => bindUserUid))
    return {
      joinedStudents: students.filter(({ studentUid }) => joined.has(studentUid)),
      unJoinStudents: students.filter(({ studentUid }) => !joined.has(studentUid)),
    }
  }, isEqual)
