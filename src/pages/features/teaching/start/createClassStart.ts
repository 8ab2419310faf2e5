/*
 * Takes a teacher's click through to a running class. It first checks the local state, then asks
 * the local network and the cloud whether the class, the room or the account is already in use,
 * and puts what it finds to the teacher. Only then is the class created in the cloud, its members
 * loaded and the store filled; the announcement to the other services comes last. `isStarting`
 * keeps a second start out while the creating requests run.
 */
import type { ClassStudent, GroupInfo, WorkspaceClass } from '@pages/classroom'
import { webPages } from '@pages/features/shared/webPages'
import type { GatewayResponse } from '@pages/gateway'
import { checkLanTeachingPeers } from '@pages/session/checkLanTeachingPeers'
import { withinTime } from '@shared/withinTime'
import { ask, type TeachingTools } from './teachingTools'

const roomWithoutDevices = '050001'
/** The class doesn't wait longer for its devices than the eye would notice. */
const aheadMs = 500

/** Starts a class once nothing speaks against it, or the teacher wants it all the same. */
export function createClassStart(tools: TeachingTools) {
  const { store, session, gateway, system, mervik, logger, showMessage } = tools
  /** The requests that create a class are under way. */
  let isStarting = false

  /** What can't be helped by going on is said; the teacher decides about the rest. */
  async function mayStart(clazz: WorkspaceClass, room: GroupInfo): Promise<boolean> {
    const { existClass, existGroup } = await checkLanTeachingPeers(tools.accNode, {
      classUid: clazz.classUid,
      groupUid: room.groupUid,
    })
    if (existGroup) {
      // Not awaited: the dialog only informs, and the start is refused whatever becomes of it.
      void ask(tools, {
        title: '该机房设备已在授课中',
        content: '请先检查所选授课机房是否正确',
        okText: '确 定',
        showCancel: false,
      })
      return false
    }
    mervik.push('start_class')

    const { teachingStatus: teachesElsewhere } = await session.fetchUserTeachingStatus()
    // The question appears only if the account teaches elsewhere; otherwise the first operand
    // already settles it.
    const takesOver =
      !teachesElsewhere ||
      (await ask(tools, {
        title: '确认开始授课？',
        content: '已有设备使用该账号授课，若继续授课，对方授课将终止',
        cancelText: '取 消',
        okText: '确 认',
      }))
    if (!takesOver) return false
    // Checked last, so a teacher may have to agree twice: once for the account and once for the
    // class.
    return (
      !existClass ||
      ask(tools, {
        title: '该班级已在授课中，是否仍要继续？',
        content: '请先检查所选授课班级是否正确',
        okText: '继续授课',
        cancelText: '取 消',
      })
    )
  }

  async function createClass(clazz: WorkspaceClass, room: GroupInfo) {
    const { deviceBindInfo, device } = store.get()
    const teachingUid = await gateway.post<string>(
      '/quendal-gateway/room/teaching/v1/teaching/starting',
      {
        classUid: clazz.classUid,
        deviceGroupUid: room.groupUid,
        unitId: deviceBindInfo?.unitId,
        teachingClientId: device.deviceId,
      },
      { toast: false },
    )
    const members = fetchMembers(clazz, room)
    // Gets the promise of the members rather than its result, so the devices needn't wait for
    // them. The catch makes a failure here harmless to the start, whereas failing members end it.
    const devices = tools.fetchDevicesAhead(teachingUid, members).catch(() => undefined) // The page asks again.
    const inClassInfo = { teachingUid, ...(await members), groupInfo: room, teachingDuration: 0 }
    // Devices that fail or come too late add nothing to the spread. What did arrive enters the
    // store in the same step as the class, and `inClassInfo` stands last so that nothing overrides
    // it.
    store.set({ ...(await withinTime(devices, aheadMs).catch(() => undefined)), inClassInfo })
    return teachingUid
  }

  async function fetchMembers(clazz: WorkspaceClass, room: GroupInfo) {
    const students = await gateway.get<ClassStudent[]>(
      `/quendal-gateway/user/common/v1/unitId/${clazz.unitId}/classUid/${clazz.classUid}/student`,
      null,
      { expects: 'list' },
    )
    return { classInfo: clazz, students: clazz.defaultClass ? fillRoom(students, room) : students }
  }

  /** The default class has a student for every device that there might be. */
  function fillRoom(students: ClassStudent[], room: GroupInfo) {
    const { deviceId } = store.get().device
    const devices = tools.devicesOfRoom(room.groupUid)
    // The teacher's own computer is no student seat. With 31 devices, this one among them, the
    // first 30 students remain.
    const seats = devices.filter(({ clientId }) => clientId !== deviceId).length
    // A room with no other known devices keeps the full list instead of an empty class.
    return seats > 0 ? students.slice(0, seats) : students
  }

  function announceClass(teachingUid: string, { className }: WorkspaceClass) {
    // Set before the push below, so that the event already carries the common properties.
    mervik.setCommonProps({ teaching_uid: teachingUid, teaching_class: className })
    session.teachingDance.startDance()
    void session.accNode.regist()
    mervik.push('enter_teaching', { teaching_uid: teachingUid })
    logger.info('startTeaching:', teachingUid)
  }

  return async function startTeaching(clazz: WorkspaceClass): Promise<void> {
    // Stops a click during creation before any question is asked; the same flag is tested again
    // after the checks.
    if (isStarting) return
    // The room is read once here, so the checks and the creation use the same one even if the
    // selection changes during a question.
    const { device, selectedGroupInfo: room, deviceBindInfo } = store.get()
    if (session.isTeachingEnding()) return showMessage({ msg: '上次授课还在结束中，请稍后再试' })
    if (!device.wsConnected) return showMessage({ msg: '服务暂未连接,请稍后再试' })
    if (!room) {
      const opensPlatform = await ask(tools, {
        title: '未绑定设备或者设备没有分组',
        content: '请把pc系统绑定，并移动到分组后再试',
      })
      if (opensPlatform) void system.openWebUrl(webPages.deviceManagementPlatformUrl)
      return
    }
    if (!clazz.defaultClass && clazz.studentCount === 0) {
      const entersStudents = await ask(tools, {
        title: '所选班级无学生信息，是否前往录入？',
        content: `前往Kestrin在${deviceBindInfo?.unitName ?? ''}录入班级学生信息后，即可对该班进行授课`,
        okText: '前往录入',
        cancelText: '取 消',
      })
      if (entersStudents) void system.openWebUrl(webPages.orgCenterUrl)
      // The start ends here whatever the answer; the teacher has to click again once there are
      // students.
      return
    }

    try {
      if (!(await mayStart(clazz, room))) return
    } catch (error) {
      // What the cloud refuses has been explained; a cloud that can't be asked has not always been.
      if (error instanceof Error) showMessage({ msg: '进入授课失败', type: 'error' })
      return
    }
    // A second click may have passed the same checks meanwhile.
    if (isStarting || store.get().isTeaching()) return
    // Nothing is awaited between the test above and this line, so two starts can't both get past
    // it.
    isStarting = true
    try {
      // The store already holds the class when the announcement runs, because `createClass` sets
      // it before it returns.
      announceClass(await createClass(clazz, room), clazz)
    } catch (error) {
      const isRoomEmpty = (error as GatewayResponse | undefined)?.code === roomWithoutDevices
      showMessage({ msg: isRoomEmpty ? '该机房不存在任何设备' : '进入授课失败', type: 'error' })
    } finally {
      // Also reset after a failure, or no further class could be started.
      isStarting = false
    }
  }
}
