import { groupBy } from 'lodash-es'
import { type DeviceItem, DiscussionMessageType, DiscussionRole, type TeachingDevice } from '@pages/classroom'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { YkrCommands } from '@shared/channels/ykr'
import { uuid } from '@shared/registry'
import type { StudentMessage } from '@shared/studentMessages'
import type { DiscussionBoardStoreState } from './createDiscussionBoard'
import { toDiscussionGroups, totalDiscussionGroup } from './discussionGroups'
import type { DiscussionGroup, DiscussionMessage, DiscussionReceiver, DiscussionSender } from './discussionTypes'
import { formatDiscussionTime } from './formatDiscussionTime'
import { getTeacherUid } from './getTeacherUid'

export interface DiscussionTools {
  board: Pick<StoreApi<DiscussionBoardStoreState>, 'get' | 'set'>
  session: Pick<StoreApi<GlobalStoreState>, 'get'>
  /** The teacher has turned discussions on. */
  isAllowed(): boolean
  seatingItems(): DeviceItem[]
  ykr: Pick<YkrCommands, 'forwardToStudent' | 'onReceiveStudentNotify'>
  emitNewMessage(groupUid: string): void
  flashBoard(): void
  closeBoard(): void
  hostName: string
}

/** The board names a student as the wall does, whatever the student's device says. */
const labelsOf = ({ bindUserName, osName, deviceName, ip, deviceCode }: TeachingDevice) => ({
  name: bindUserName || ip,
  deviceName: osName || deviceName,
  ip,
  seat: deviceCode,
})

const uidsOf = (devices: TeachingDevice[]) => devices.map(({ teachingDeviceUid }) => teachingDeviceUid)

/** The discussion of a running class. It keeps nothing itself, so every page may call it. */
export function createDiscussionService(tools: DiscussionTools) {
  const { board, session, ykr } = tools
  let isStarted = false

  const isOn = () => session.get().isTeaching() && tools.isAllowed()

  /** A device that doesn't hear it is told when it next comes online. */
  const forward = (method: string, devices: TeachingDevice[], params: unknown) =>
    ykr.forwardToStudent(method, uidsOf(devices), params).catch(() => {})

  function getTeacher(): DiscussionSender {
    const { userInfo, device, deviceBindInfo } = session.get()
    return {
      uid: getTeacherUid({ userInfo, device }),
      name: userInfo ? userInfo.nickname || userInfo.realName : device.ip,
      avatar: '',
      role: DiscussionRole.teacher,
      deviceName: tools.hostName,
      ip: deviceBindInfo?.ipAddress || device.ip,
    }
  }

  function updateGroupMessageInfo(groupUid?: string, moveUp = false) {
    board.set((draft) => {
      const { groupList, unReadMessageDataPool, groupMessageDataPool } = draft
      for (const group of groupList) {
        if (groupUid && group.groupUid !== groupUid) continue
        const unread = unReadMessageDataPool[group.groupUid] ?? []
        group.unReadCount = unread.length
        group.latestMessage = unread.at(-1) ?? groupMessageDataPool[group.groupUid]?.at(-1) ?? null
      }
      const place = groupList.findIndex((group) => group.groupUid === groupUid)
      // The whole class stays first.
      if (moveUp && place > 0) groupList.splice(1, 0, ...groupList.splice(place, 1))
    })
  }

  /** One message to the devices of each seating group, and one to those without a group. */
  function notifyGroups(method: string, devices: TeachingDevice[], params: object = {}) {
    const groupOf = new Map(
      tools.seatingItems().flatMap((item) => (item.children ?? []).map((child) => [child.uid, item.uid] as const)),
    )
    const { groupList } = board.get()
    for (const [groupUid, members] of Object.entries(groupBy(devices, ({ clientId }) => groupOf.get(clientId) ?? ''))) {
      const own = groupList.filter((group) => group.groupUid === groupUid)
      void forward(method, members, { groups: [totalDiscussionGroup, ...own], ...params })
    }
  }

  /** Students write to the whole class and to the group in which they sit. */
  const mayWriteTo = (groupUid: string, { clientId }: TeachingDevice) =>
    groupUid === totalDiscussionGroup.groupUid ||
    tools
      .seatingItems()
      .some(({ uid, children }) => uid === groupUid && children?.some((seat) => seat.uid === clientId))

  /** A repeated message would take the place of the first one on the board. */
  function isKnown({ uid }: DiscussionMessage, groupUid: string) {
    const { unReadMessageDataPool, groupMessageDataPool } = board.get()
    return [unReadMessageDataPool, groupMessageDataPool].some((pool) => pool[groupUid]?.some((one) => one.uid === uid))
  }

  function receive(said: StudentMessage, teachingDeviceUid: string) {
    if (said.method !== 'student.discussion.sendMessage' || !isOn()) return
    const device = session.get().teachingDevices.find((one) => one.teachingDeviceUid === teachingDeviceUid)
    const { receiver, sender, showTime, ...written } = said.params.message
    // Nobody speaks in another's name.
    if (!device || sender.uid !== teachingDeviceUid || sender.role !== DiscussionRole.student) return
    const groupUid = receiver?.uid
    const message: DiscussionMessage = {
      ...written,
      type: written.type as DiscussionMessageType,
      showTime: Boolean(showTime),
      receiver: { uid: groupUid ?? '', name: receiver?.name ?? '' },
      sender: { uid: sender.uid, role: sender.role, avatar: sender.avatar ?? '', ...labelsOf(device) },
    }
    if (groupUid) {
      if (!mayWriteTo(groupUid, device) || isKnown(message, groupUid)) return
      board.set(({ unReadMessageDataPool }) => void (unReadMessageDataPool[groupUid] ??= []).push(message))
      tools.emitNewMessage(groupUid)
      updateGroupMessageInfo(groupUid, true)
    }
    const others = session
      .get()
      .getOnlineDevices()
      .filter((device) => device.teachingDeviceUid !== sender.uid)
    void forward('teacher.discussion.sendMessage', others, { message })
    if (groupUid) tools.flashBoard()
  }

  return {
    /** Receives what students write, from now on. */
    start() {
      if (isStarted) return
      isStarted = true
      ykr.onReceiveStudentNotify((message, device) => receive(message, device.teachingDeviceUid))
    },
    generateTextMessage: (content: string, receiver: DiscussionReceiver): DiscussionMessage => ({
      content,
      type: DiscussionMessageType.text,
      uid: uuid(),
      receiver,
      sender: getTeacher(),
      sendTime: Date.now(),
    }),
    /** Puts the teacher's message on the board and sends it to the students. */
    send(message: DiscussionMessage) {
      const { uid } = message.receiver
      let stored = message
      if (uid) {
        const shown = board.get().groupMessageDataPool[uid] ?? []
        stored = { ...message, showTime: needsTimeLabel(message, shown) }
        board.set(({ groupMessageDataPool }) => void (groupMessageDataPool[uid] ??= []).push(stored))
      }
      updateGroupMessageInfo()
      if (isOn()) void forward('teacher.discussion.sendMessage', session.get().getOnlineDevices(), { message: stored })
    },
    read(groupUid: string) {
      board.set(({ unReadMessageDataPool, groupMessageDataPool }) => {
        const unread = unReadMessageDataPool[groupUid]
        if (!unread?.length) return
        ;(groupMessageDataPool[groupUid] ??= []).push(...unread)
        unReadMessageDataPool[groupUid] = []
      })
      updateGroupMessageInfo(groupUid)
    },
    /** Counts what is unread and finds the latest message, of one group or of all. `moveUp` puts it below the class. */
    updateGroupMessageInfo,
    updateGroups(seatingGroups: DeviceItem[]): DiscussionGroup[] {
      board.set({ groupList: toDiscussionGroups(seatingGroups) })
      updateGroupMessageInfo()
      return board.get().groupList
    },

    /** false: discussions are turned off. */
    notifyStudentStartDiscussion(devices: TeachingDevice[]): boolean {
      if (!tools.isAllowed()) return false
      notifyGroups('teacher.discussion.start', devices, { displayKey: session.get().teachingDeviceDisplayInfoKey })
      return true
    },
    /** false: discussions are turned off. */
    notifyStudentUpdateGroupInfo(devices: TeachingDevice[]): boolean {
      if (!tools.isAllowed()) return false
      notifyGroups('teacher.discussion.updateGroup', devices)
      return true
    },
    notifyStudentUpdateDisplayKey(devices: TeachingDevice[]) {
      const displayKey = session.get().teachingDeviceDisplayInfoKey
      void forward('teacher.discussion.updateDisplayKey', devices, { displayKey })
    },
    /** Resolves when the devices have answered, or can't. */
    async notifyStudentEndDiscussion(devices: TeachingDevice[]): Promise<void> {
      if (devices.length > 0) await forward('teacher.discussion.end', devices, {})
    },

    clear: () => board.get().clear(),
    /** Closes the board. */
    end: () => tools.closeBoard(),
  }
}

/** A time stands above a message when it reads differently from the last one shown. */
function needsTimeLabel({ sendTime }: DiscussionMessage, shown: DiscussionMessage[]): boolean {
  const last = shown.findLast(({ showTime }) => showTime)
  return !last || formatDiscussionTime(last.sendTime) !== formatDiscussionTime(sendTime)
}
