import {
  type CancelableEvents,
  type DeviceItem,
  type DeviceItemEvent,
  TeachingActivityType,
  type TeachingDevice,
  unGroupUid,
} from '@pages/classroom'
import type { ClassDiscussion } from '@pages/features/teaching/devices'

interface BroadcastTools {
  /** The groups that the running teacher broadcast is for. Nothing: none runs, or it is for everybody. */
  broadcastGroupUids(): string[] | undefined
  quickActivity(
    action: 'join' | 'exit',
    devices: TeachingDevice[],
    type: TeachingActivityType,
  ): Promise<{ msg?: string } | undefined>
  showMessage(message: { msg: string; type: 'success' }): unknown
}

const devicesOf = (tiles: DeviceItem[] = []) => tiles.flatMap(({ item }) => item ?? [])

/** A broadcast for some groups gains and loses devices with them. */
export function followBroadcast(emitter: CancelableEvents<DeviceItemEvent>, tools: BroadcastTools) {
  const { teacher_broadcast } = TeachingActivityType

  function leave(devices: TeachingDevice[]) {
    void tools.quickActivity('exit', devices, teacher_broadcast).then((result) => {
      if (result?.msg) tools.showMessage({ msg: result.msg, type: 'success' })
    })
  }
  function change(tiles: DeviceItem[], fromUid: string, toUid?: string) {
    const groupUids = tools.broadcastGroupUids()
    if (!groupUids) return
    const [wasIn, isIn] = [groupUids.includes(fromUid), Boolean(toUid && groupUids.includes(toUid))]
    if (wasIn && !isIn) leave(devicesOf(tiles))
    if (!wasIn && isIn) void tools.quickActivity('join', devicesOf(tiles), teacher_broadcast)
  }

  emitter.on('createGroup', ({ group, addedDevices }) => change(addedDevices, unGroupUid, group.uid))
  emitter.on('putGroupChildren', ({ group, added }) => change(added, unGroupUid, group.uid))
  emitter.on('removeGroupChildren', ({ group, removed }) => change(removed, group.uid, unGroupUid))
  emitter.on('moveGroupChildren', ({ fromGroup, toGroup, moved }) => change(moved, fromGroup.uid, toGroup.uid))
  emitter.on('deleteGroup', ({ group }) => change(group.children ?? [], group.uid))
}

const updatePeriodMs = 1000

/** The groups in which a class discusses are those of the chart. */
export function followDiscussion(
  emitter: CancelableEvents<DeviceItemEvent>,
  groups: () => DeviceItem[],
  discussion: () => Pick<ClassDiscussion, 'updateGroups' | 'notifyStudentUpdateGroupInfo'>,
) {
  let changed = new Set<TeachingDevice>()
  let timer: ReturnType<typeof setTimeout> | undefined
  function tell() {
    const devices = [...changed]
    changed = new Set()
    timer = undefined
    discussion().updateGroups(groups())
    discussion().notifyStudentUpdateGroupInfo(devices)
  }
  const update = (tiles: DeviceItem[] = []) => {
    for (const device of devicesOf(tiles)) changed.add(device)
    // Never at once, however late the page is: the chart changes only after the event.
    timer ??= setTimeout(tell, updatePeriodMs)
  }

  emitter.on('createGroup', ({ addedDevices }) => update(addedDevices))
  emitter.on('putGroupChildren', ({ added }) => update(added))
  emitter.on('removeGroupChildren', ({ removed }) => update(removed))
  emitter.on('moveGroupChildren', ({ moved }) => update(moved))
  emitter.on('deleteGroup', ({ group }) => update(group.children))
  emitter.on('updateGroupName', ({ group }) => update(group.children))
}
