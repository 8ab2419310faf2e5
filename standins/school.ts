/**
 * The demo school that every program of the outside world plays: two teachers, a class, and two rooms with a computer for
 * the teacher and nearly each student. Like any school it has a few odd ones among them.
 */
export interface DeviceNet {
  ipAddress: string
  mac: string
  netMask: string
  model: string
}

export interface SchoolDevice {
  deviceUid: string
  clientId: string
  deviceName: string
  /** What the computer's own system calls it. */
  osName: string
  /** Empty for a teacher's computer, and where nobody has written one down. */
  seatCode: string
  netInfos: DeviceNet[]
  /** Switched off when the program starts. */
  isOff?: boolean
  /** Has a student app that nobody has updated for long. */
  isOld?: boolean
  /** Index into `students`; a teacher's computer has none. */
  student?: number
}

export interface Room {
  groupUid: string
  groupName: string
  /** The teacher's. */
  computer: SchoolDevice
  studentDevices: SchoolDevice[]
}

export const teacher = {
  uid: 'u-1',
  /** Of the last sign-in before the program began. */
  token: 'tok-1',
  username: 'teacher1',
  password: 'teach123',
  nickname: '林老师',
  realName: '林晓雨',
  phone: '13800001234',
  photoUrl: '',
}

/** Teaches in the second room, and sometimes the same class. */
export const colleague: typeof teacher = {
  uid: 'u-2',
  token: 'tok-2',
  username: 'teacher2',
  password: 'teach123',
  nickname: '王老师',
  realName: '王思远',
  phone: '13900005678',
  photoUrl: '',
}

export const teachers = [teacher, colleague]

export const unit = { unitId: 'unit-1', unitName: '晨光实验小学', managerName: '周主任' }

/** The first has a namesake. */
const studentNames = [
  '陈一诺',
  '李沐宸',
  '王若溪',
  '张子涵',
  '刘梓晨',
  '赵欣怡',
  '孙浩然',
  '周雨桐',
  '吴宇轩',
  '郑诗涵',
  '冯俊熙',
  '陈一诺',
  '何语嫣',
  '许嘉树',
]

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** How many students there are to teach. Measurements ask for larger classes. */
const presentCount = Number(process.env.DEMO_STUDENTS ?? 12)
/** The computer of the last but one is off, and the last one has none. */
const studentCount = presentCount + 2

export const students = Array.from({ length: studentCount }, (_, index) => ({
  studentUid: `stu-${twoDigits(index + 1)}`,
  studentName: studentNames[index % studentNames.length],
  studentCode: `2024${twoDigits(index + 1)}`,
}))

/** Those who sit at a computer that is on. */
export const presentStudents = students.slice(0, presentCount)

export const schoolClass = {
  classUid: 'class-1',
  className: '三年级(1)班',
  unitId: unit.unitId,
  defaultClass: false,
  studentCount,
  stageCode: 'CodeSchoolStage_0',
  campusId: 'campus-1',
  campusName: '本部',
  gradeCode: 3,
}

/** What a teacher has before there are real classes. Whoever comes takes a seat of their own choice. */
export const virtualClass: typeof schoolClass = {
  ...schoolClass,
  classUid: 'class-0',
  className: '虚拟班级',
  defaultClass: true,
  studentCount: 0,
}

export const classes = [
  schoolClass,
  virtualClass,
  { ...schoolClass, classUid: 'class-2', className: '三年级(2)班', studentCount: 0 },
  { ...schoolClass, classUid: 'class-3', className: '四年级(1)班', gradeCode: 4, studentCount: 0 },
]

/** Each room has a network of its own. */
const netInfo = (network: number, lastPart: number): DeviceNet => ({
  ipAddress: `10.0.${network}.${lastPart}`,
  mac: `02:00:00:00:${twoDigits(network)}:${lastPart.toString(16).padStart(2, '0')}`,
  netMask: '255.255.255.0',
  model: 'eth0',
})

function makeRoom(network: number, groupName: string, idMark: string): Room {
  return {
    groupUid: `room-${network + 1}`,
    groupName,
    computer: {
      deviceUid: `dev-t${idMark}`,
      clientId: `cli-t${idMark}`,
      deviceName: '教师机',
      osName: 'PC-00',
      seatCode: '',
      netInfos: [netInfo(network, 10)],
    },
    studentDevices: students.slice(0, -1).map((_, index) => ({
      deviceUid: `dev-${idMark}${twoDigits(index + 1)}`,
      clientId: `cli-${idMark}${twoDigits(index + 1)}`,
      deviceName: `学生机${twoDigits(index + 1)}`,
      osName: `PC-${twoDigits(index + 1)}`,
      seatCode: index === 10 ? '' : String(index + 1),
      netInfos: [netInfo(network, 11 + index)],
      isOff: index === presentCount,
      isOld: index === 6,
      student: index,
    })),
  }
}

export const rooms = [makeRoom(0, '一号机房', ''), makeRoom(1, '二号机房', '2')]
/** Where the client usually runs. */
export const [room] = rooms

/** A computer outside the rooms, which a teacher may let into a class for once. */
export const visitingDevice: SchoolDevice = {
  deviceUid: `dev-${students.length + 1}`,
  clientId: `cli-${students.length + 1}`,
  deviceName: '访客机',
  osName: 'PC-GUEST',
  seatCode: '',
  netInfos: [netInfo(0, 200)],
}

/** Courseware that the teacher owns. Its content lies with the courseware service. */
export const courseware = [
  { cid: 'demo-1', name: '认识分数', size: 24_000, updateTime: 1_767_200_000 },
  { cid: 'demo-2', name: '古诗两首', size: 18_000, updateTime: 1_767_100_000 },
  { cid: 'demo-3', name: 'Good morning!', size: 9_000, updateTime: 1_767_000_000 },
  { cid: 'demo-4', name: '课堂活动', size: 16_000, updateTime: 1_766_900_000 },
]

/** Students hand in their homework one after the other, in the order of their seats. */
export const homeworkHandInMs = (student: number) => 2000 + student * 1000

/** How a device takes part in a class, as the cloud lists it. In each class it has another uid. */
export function teachingDevice(device: SchoolDevice, teachingUid: string, isTeachers = false) {
  const student = device.student === undefined ? undefined : students[device.student]
  return {
    teachingDeviceUid: `${teachingUid}.${device.deviceUid}`,
    deviceUid: device.deviceUid,
    clientId: device.clientId,
    deviceName: device.deviceName,
    osName: device.osName,
    deviceCode: device.seatCode,
    seatCode: device.seatCode,
    netInfos: device.netInfos,
    teacherDevice: isTeachers,
    bindStatus: student ? 1 : 0,
    bindUserUid: student?.studentUid ?? '',
    bindUserName: student?.studentName ?? '',
    bindUserStudentCode: student?.studentCode ?? '',
  }
}
