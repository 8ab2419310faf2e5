import { randomUUID } from 'node:crypto'
import type { StudentContext } from './studentReactions'

const role = { student: '1', teacher: '2' }
const textMessage = '1'

interface Group {
  groupUid: string
  name: string
}

/** A student writes to a group, after as long as one needs for it. */
function write(context: StudentContext, group: Group, content: string, afterMs: number) {
  const { devices, teachingDeviceUid, tell } = context
  const found = devices.find(teachingDeviceUid)
  if (!found) return
  const { deviceName, netInfos, seatCode } = found.device
  const send = () =>
    tell('student.discussion.sendMessage', {
      message: {
        uid: randomUUID(),
        type: textMessage,
        content,
        receiver: { uid: group.groupUid, name: group.name },
        sender: {
          uid: teachingDeviceUid,
          name: found.seated?.studentName ?? deviceName,
          avatar: '',
          role: role.student,
          deviceName,
          ip: netInfos[0].ipAddress,
          seat: seatCode,
        },
        sendTime: Date.now(),
        showTime: false,
      },
    })
  devices.after(afterMs, send)
}

/** The groups in which each device takes part. */
const groupsOf = new WeakMap<object, Group[]>()

const seatOf = ({ devices, teachingDeviceUid }: StudentContext) =>
  Number(devices.find(teachingDeviceUid)?.device.seatCode)

const join = ({ devices, teachingDeviceUid }: StudentContext, groups: Group[]) => {
  const found = devices.find(teachingDeviceUid)
  if (found) groupsOf.set(found, groups)
}

/** Some students greet when a discussion starts, and some answer the teacher. */
export const discussionReactions: Record<string, (params: any, context: StudentContext) => void> = {
  'teacher.discussion.start': ({ groups }, context) => {
    join(context, groups)
    const [everybody, own] = groups
    const seat = seatOf(context)
    if (seat % 4 === 1) write(context, everybody, '老师好！', 200 + seat * 300)
    if (own) write(context, own, `${own.name}的同学，我们开始吧。`, 400 + seat * 300)
  },
  'teacher.discussion.updateGroup': ({ groups }, context) => join(context, groups),
  'teacher.discussion.end': (_, context) => join(context, []),
  'teacher.discussion.sendMessage': ({ message }, context) => {
    const found = context.devices.find(context.teachingDeviceUid)
    const group = found && groupsOf.get(found)?.find(({ groupUid }) => groupUid === message.receiver.uid)
    const seat = seatOf(context)
    if (group && message.sender.role === role.teacher && seat % 5 === 2) {
      write(context, group, '我来回答！', 400 + seat * 200)
    }
  },
}
