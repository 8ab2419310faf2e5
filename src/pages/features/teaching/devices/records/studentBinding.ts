import { type BindMode, BindStatus, type ClassStudent, type TeachingDevice } from '@pages/classroom'

export interface StudentBinding {
  bindMode?: BindMode | null
  bindUserName: string
  bindUserUid: string
}

/** The device with its new user. A student of the class brings name and code along. */
export function applyStudentBinding<Device extends object>(
  device: Device,
  binding: StudentBinding,
  students: ClassStudent[],
): Device & StudentBinding & Partial<TeachingDevice> {
  const bound = { ...device, ...binding, bindStatus: BindStatus.bind }
  const student = students.find(({ studentUid }) => studentUid === binding.bindUserUid)
  if (!student) return bound
  const { studentUid, studentName, studentCode } = student
  return {
    ...bound,
    uid: studentUid,
    studentName,
    bindUserStudentCode: studentCode,
    useNameSame: students.some((other) => other.studentUid !== studentUid && other.studentName === studentName),
  }
}

/** What a device has of a user who has left it. */
export const noBinding = {
  bindStatus: BindStatus.unBind,
  bindMode: null,
  bindUserName: '',
  bindUserUid: '',
  bindUserStudentCode: null,
  studentName: null,
  uid: null,
  useNameSame: false,
}

type Bindable = Pick<TeachingDevice, 'bindStatus' | 'bindUserUid' | 'bindUserName' | 'teacherDevice'>

/** Gives students without a device those that nobody uses, the last student first. */
export function bindFreeStudents<Device extends Bindable>(devices: Device[], students: ClassStudent[]): Device[] {
  const taken = new Set(devices.filter(isBound).map(({ bindUserUid }) => bindUserUid))
  const free = students.filter(({ studentUid }) => !taken.has(studentUid))
  return devices.map((device) => {
    const student = isBound(device) || device.teacherDevice ? undefined : free.pop()
    if (!student) return device
    const { studentUid, studentName, studentCode } = student
    return {
      ...device,
      bindStatus: BindStatus.bind,
      bindUserUid: studentUid,
      bindUserName: `${studentName} ${studentCode?.slice(-3) ?? ''}`,
    }
  })
}

const isBound = ({ bindStatus }: Bindable) => bindStatus === BindStatus.bind
