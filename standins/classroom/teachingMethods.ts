/*
 * Turns the teacher's calls into effects on the simulated student devices. Handlers reply from the
 * present state, and what takes a device or student time runs on the timers of `devices` and is
 * reported later through `push` or `pull`. A student's message travels through `tellAs`, wrapped
 * in a request that names the device; in the other direction, a forwarded teacher's message is
 * looked up in `studentReactions`. Who is in the class is asked of `devices` each time, while the
 * homework collection under way is remembered here.
 */
import { writeFile } from 'node:fs/promises'
import type { RpcMethods } from '../frame/rpcSocket'
import { homeworkFile } from '../peerFiles'
import { homeworkHandInMs } from '../school'
import type { ScreenConfig } from './frameSources'
import { connection, type StudentDevices } from './studentDevices'
import { studentReactions } from './studentReactions'

interface DeviceRef {
  teachingDeviceUid: string
}

type Push = (method: string, param: unknown) => unknown

/** Answered and recorded, without any further effect on the simulated devices. */
const recordedOnly = [
  'teacher.devctrl.startProcessControl',
  'teacher.devctrl.stopProcessControl',
  'teacher.devctrl.startNetworkControl',
  'teacher.devctrl.stopNetworkControl',
  'teacher.devctrl.sendProcessPolicyToStudent',
  'teacher.devctrl.sendNetworkPolicyToStudent',
  'teacher.classroom.bindResult',
  'teacher.remoteControl.openUrl',
  'teacher.remoteControl.openAPP',
  'teacher.remoteControl.keyboardMouse',
  'teacher.desktopBroadcast.close',
  'teacher.desktopBroadcast.removeStudent',
  'teacher.desktopBroadcast.pullControl',
  'student.desktopBroadcast.close',
  'student.sharedFiles.refreshShareFileAndDir',
  'teacher.classActivity.end',
  'classroom.management.clearScreen',
  'classroom.management.turnOffScreen',
  'classroom.management.turnOnScreen',
  'classroom.management.turnOnMute',
  'classroom.management.turnOffMute',
  'base.uninstall.setPassword',
]

async function startRecording(path: string) {
  const { recording } = await import('../media/recording')
  // `wx` refuses a path that already exists, so the call fails instead of overwriting a file. The
  // whole recording is written at the start, which leaves the stop methods nothing to do.
  await writeFile(path, recording, { flag: 'wx' })
  return {}
}

/** Everything the teacher does with student devices. */
export function teachingMethods(devices: StudentDevices, push: Push, pull: Push): RpcMethods {
  // Knows two outcomes only. A device whose connecting ended in `connection.otherNetwork` never
  // got a `joinedAs`, so it counts as offline here.
  const statusOf = ({ teachingDeviceUid }: DeviceRef) => ({
    teachingDeviceUid,
    status: devices.isInClass(teachingDeviceUid) ? connection.online : connection.offline,
  })
  // A missing list counts as empty. The reply keeps the order of the request.
  const statuses = ({ students = [] }: { students?: DeviceRef[] }) => ({ students: students.map(statusOf) })

  // Takes the device first, so that the result fits `tell` in a `StudentContext`.
  const tellAs = (teachingDeviceUid: string) => (method: string, params: unknown) =>
    push('generic.forward.studentRequest.notify', { data: { method, params }, student: { teachingDeviceUid } })

  // Outside the class `devices.watch` starts no frame source and gives no name, so the reply
  // carries a status alone.
  const watch = (kind: 'mon' | 'pre', { teachingDeviceUid }: DeviceRef, screenConfig: ScreenConfig) => {
    const sharedMemoryName = devices.watch(kind, teachingDeviceUid, screenConfig)
    return sharedMemoryName ? { status: 0, videoShm: { sharedMemoryName } } : { status: connection.offline }
  }

  /** The collection of homework that is under way. */
  let homework: string | undefined

  return {
    ...Object.fromEntries(recordedOnly.map((method) => [method, () => ({})])),

    'teacher.device.addStudent': ({ students }) => {
      // The reply doesn't wait for anyone to arrive. The outcome follows as
      // `teacher.device.addStudentNotify`, after 50 ms, or after 20 seconds for a device that is
      // off, unless the class has ended by then.
      for (const invitation of students) devices.join(invitation)
      return {}
    },
    'teacher.device.addTempDevice': ({ netInfos }) => {
      // Here `netInfos` is a single object, unlike the list in an invitation, and the device is
      // found by its address.
      const clientId = devices.find(netInfos.ipAddress)?.device.clientId
      return clientId ? { studentDeviceIotID: clientId } : { errorCode: 'DEVICE_NOT_FOUND' }
    },
    'classroom.management.finishTeaching': () => {
      devices.endClass()
      return {}
    },
    'classroom.management.reboot': ({ students }) => {
      // Devices outside the class are passed over. The others drop out at once and are on again
      // after three seconds, but must be invited anew to be back in the class.
      for (const { teachingDeviceUid } of students) devices.reboot(teachingDeviceUid)
      return {}
    },

    'student.desktop.monitor': ({ students, screenConfig }) => ({
      students: students.map((student: DeviceRef) => ({
        teachingDeviceUid: student.teachingDeviceUid,
        ...watch('mon', student, screenConfig),
      })),
    }),
    'student.desktop.preview': ({ student, screenConfig }) => watch('pre', student, screenConfig),
    'student.desktop.previewClose': ({ student }) => {
      // Ends the preview only; monitoring the same device goes on.
      devices.unwatch(student.teachingDeviceUid)
      return {}
    },

    'student.desktop.previewStartRecord': ({ path }) => startRecording(path),
    'student.desktop.previewStopRecord': () => ({}),
    'teacher.desktopBroadcast.startRecord': ({ path }) => startRecording(path),
    'teacher.desktopBroadcast.stopRecord': () => ({}),

    'teacher.desktopBroadcast.start': () => ({ status: 0 }),
    'student.desktopBroadcast.start': ({ student }) => statusOf(student),
    'teacher.desktopBroadcast.addStudent': statuses,
    'student.desktopBroadcast.addStudent': ({ receiveStudents }) => statuses({ students: receiveStudents }),

    'teacher.classActivity.start': ({ students, uid }) => {
      const reply = statuses({ students })
      for (const { teachingDeviceUid, status } of reply.students) {
        // Zero is `connection.online`: a device that isn't in the class loads nothing and stays
        // silent.
        if (status === 0) {
          devices.after(500, () => tellAs(teachingDeviceUid)('student.classActivity.finishLoaded', null))
        }
      }
      // By then the cloud has the students' answers.
      devices.after(5000, () => pull('thing.service.completeClassActivityNotice', { questUid: uid }))
      return reply
    },
    'student.classWork.startCollectClassWork': ({ students, dirUid, homeworkUid }) => {
      // Pending hand-ins aren't cancelled when a collection ends or another one starts. Each
      // compares its own uid with this variable when its time has come, and gives up if they
      // differ.
      homework = homeworkUid
      for (const { teachingDeviceUid } of students as DeviceRef[]) {
        const student = devices.student(teachingDeviceUid)
        const device = devices.find(teachingDeviceUid)?.device
        // An unknown device, or one that nobody sits at, hands in nothing.
        if (!student || !device) continue
        devices.after(homeworkHandInMs(device.student!), async () => {
          if (homework !== homeworkUid || !devices.isInClass(teachingDeviceUid)) return
          // The cloud comes before the teacher, so the homework has been sent there by the time
          // the teacher hears of it. `handIn` swallows a failed request, so the teacher is told
          // even if the cloud is gone.
          await devices.handIn(dirUid, student.studentUid)
          const { fileCid, fileName, fileSize } = await homeworkFile(student)
          const ip = device.netInfos[0].ipAddress
          const resource = { fileUid: fileCid, uid: fileCid, fileCid, fileName, fileSize, ip }
          tellAs(teachingDeviceUid)('student.classWork.notifyReceiveClassWork', { resources: [resource] })
          // Pushed directly and not through `tellAs`, so this one names the student and not the
          // device.
          push('student.classWork.notifyGetClassWorkStatus', { studentUid: student.studentUid })
        })
      }
      return {}
    },
    'student.classWork.endCollectClassWork': () => {
      homework = undefined
      return {}
    },

    'generic.forward.teacherRequest': ({ students, data }) => {
      const reply = statuses({ students })
      for (const { teachingDeviceUid, status } of reply.students) {
        if (status !== 0) continue
        // A method without a reaction is passed over, yet the teacher still gets the statuses.
        // Reactions aren't awaited, so a slow one doesn't hold up the reply.
        studentReactions[data.method]?.(data.params, { teachingDeviceUid, devices, tell: tellAs(teachingDeviceUid) })
      }
      return reply
    },
    'generic.forward.studentRequest': () => ({}),

    'teacher.devctrl.getStudentProcessList': ({ teachingDeviceUid }) => {
      const found = devices.find(teachingDeviceUid)
      return found?.joinedAs ? { status: 0, processList: found.processes } : { status: connection.offline }
    },
    'teacher.devctrl.getExeFileAttribute': ({ path }) => {
      // Splits at both kinds of slash, so `C:\Tools\Paint.exe` gives the process `Paint.exe` and
      // the app name `Paint`.
      const procName = String(path).split(/[\\/]/).at(-1)!
      return { procName, sign: `${procName}.sign`, appName: procName.replace(/\.exe$/i, ''), icoPath: '' }
    },
    'teacher.managent.getStudentAPPList': ({ student }) => ({
      apps: (devices.find(student.teachingDeviceUid)?.processes ?? []).map(({ procName, appName, icoPath }) => ({
        path: `/usr/bin/${procName}`,
        name: appName,
        icoPath,
        isWinApp: false,
      })),
    }),
  }
}
