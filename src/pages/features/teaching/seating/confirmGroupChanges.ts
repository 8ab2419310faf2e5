import type { CancelableEvents, DeviceItem, DeviceItemEvent } from '@pages/classroom'

interface Question {
  title: string
  content?: string
}

export interface GroupQuestions {
  items(): DeviceItem[]
  ask(question: Question): Promise<boolean>
  showMessage(message: { msg: string }): unknown
}

const declined = { canceled: true }

/** Asks the teacher before tiles change their group, and keeps the names of groups apart. */
export function confirmGroupChanges(
  emitter: CancelableEvents<DeviceItemEvent>,
  { items, ask, showMessage }: GroupQuestions,
) {
  const confirm = async (question: Question) => ((await ask(question)) ? undefined : declined)
  const refuse = (msg: string) => {
    showMessage({ msg })
    return declined
  }
  const isTaken = (groupName: string, { uid }: DeviceItem) =>
    items().some((item) => item.type === 'group' && item.uid !== uid && item.name === groupName)
  const loseAll = ({ children = [] }: DeviceItem, tiles: DeviceItem[]) => tiles.length >= children.length
  const groupGoes = '，且原分组由于无设备将会自动删除'

  emitter.on(
    'createGroup',
    ({ group }) => {
      if (!group.name) return refuse('分组名称不能为空')
      if (isTaken(group.name, group)) return refuse('分组名称已经存在')
    },
    true,
  )
  emitter.on('putGroupChildren', ({ group }) => confirm({ title: `确认分配至${group.name}分组？` }), true)
  emitter.on(
    'removeGroupChildren',
    ({ group, removed }) => {
      const content = `确认后，所选设备属于未分组设备${loseAll(group, removed) ? groupGoes : ''}`
      return confirm({ title: `确认移出${group.name}分组？`, content })
    },
    true,
  )
  emitter.on(
    'moveGroupChildren',
    ({ fromGroup, toGroup, moved }) => {
      const content = `变更后，所选设备移动至分组${toGroup.name}${loseAll(fromGroup, moved) ? groupGoes : ''}`
      return confirm({ title: '确认变更分组？', content })
    },
    true,
  )
  emitter.on('deleteGroup', () => confirm({ title: '确认删除该分组？', content: '删除后，该分组不可恢复' }), true)
  emitter.on(
    'updateGroupName',
    ({ group, groupName }) => {
      if (!groupName) return declined
      if (isTaken(groupName, group)) return refuse('分组名称已经存在')
    },
    true,
  )
}
