import type { StudentContext } from './studentReactions'

/** Somebody raises a hand twice a minute, and lowers it when nobody asks. */
const betweenHandsMs = 30_000
const raisedMs = 20_000
const firstHandMs = 2000
const classSize = 12

/** The devices whose students may raise their hands, each with the permission that holds now. */
const permissions = new WeakMap<object, object>()

/** The class takes turns, and neighbours don't follow each other. */
function keepRaising({ devices, teachingDeviceUid, tell }: StudentContext) {
  const found = devices.find(teachingDeviceUid)
  if (found?.device.student === undefined) return
  const permission = {}
  permissions.set(found, permission)

  const raise = () => {
    if (!devices.isInClass(teachingDeviceUid) || permissions.get(found) !== permission) return
    tell('student.handsUp.request', { teachingDeviceUid })
    devices.after(raisedMs, () => tell('student.handsUp.cancel', { teachingDeviceUid }))
    devices.after(classSize * betweenHandsMs, raise)
  }
  devices.after(firstHandMs + ((found.device.student * 5) % classSize) * betweenHandsMs, raise)
}

/** Students raise their hands only while the teacher's settings let them. */
export const handReactions: Record<string, (params: any, context: StudentContext) => void> = {
  'student.config.normal': ({ handsUp }, context) => {
    const found = context.devices.find(context.teachingDeviceUid)
    if (!handsUp || !found) return
    if (handsUp.data.enable) keepRaising(context)
    else permissions.delete(found)
  },
}
