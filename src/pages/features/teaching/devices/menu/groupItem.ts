import type { DeviceItem, TeachingDevice } from '@pages/classroom'
import type { DeviceMenuItem, DeviceMenuTools } from './deviceMenuTools'

/** Puts the devices into a group of the seating chart. Nothing when one of them sits in a group already. */
export function groupItem(
  { partners, mervik, askGroupName }: DeviceMenuTools,
  devices: TeachingDevice[],
): DeviceMenuItem | undefined {
  const { seating } = partners
  const clientIds = new Set(devices.map(({ clientId }) => clientId))
  const isChosen = ({ uid }: DeviceItem) => clientIds.has(uid)
  const groupsOf = () => seating.getAllDeviceItems().filter(({ type }) => type === 'group')
  const tilesOf = () => seating.getAllDeviceItems().filter((item) => item.type === 'normal' && isChosen(item))
  if (groupsOf().some(({ children }) => children?.some(isChosen))) return

  async function moveInto(groupUid: string) {
    const last = groupsOf()
      .find(({ uid }) => uid === groupUid)
      ?.children?.at(-1)
    if (!last) return
    const tiles = tilesOf()
    const others = seating.getAllDeviceItems().filter((item) => !tiles.includes(item))
    seating.setDeviceItems(await seating.putGroupChildren(others, last, tiles))
  }

  async function createGroup() {
    const tiles = tilesOf()
    const name = await askGroupName()
    if (!name) return
    mervik.push('create_group', { group_number: groupsOf().length })
    await seating.createGroup(name, tiles)
  }

  const orLeaveAsItIs = (change: Promise<void>) => void change.catch(() => {})
  return {
    key: 'settingGroup',
    label: '设置分组',
    children: [
      ...groupsOf().map(({ uid, name }) => ({ key: uid, label: name, onClick: () => orLeaveAsItIs(moveInto(uid)) })),
      { key: 'createGroup', label: '创建分组', onClick: () => orLeaveAsItIs(createGroup()) },
    ],
  }
}
