import type { ContextMenuItem } from '../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../editing/context-menu/editMenuItems'
import { recordStep } from '../../editing/history/recordStep'
import { rotateOriginElementTypes } from '../../kernel/constants/elementDefaults'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { CommandName } from '../../kernel/ids/ICommandService'
import { commandOrCtrlKey } from '../../kernel/utils/commandOrCtrlKey'
import type { ElementModel } from '../../model/ElementModel'
import { canEditLink } from '../canEditLink'

export const moveLayer = (ids: string[], step: number) => () =>
  recordStep(() => serviceAccessor.slideService.changeElementOrder(ids, step))

/** What the menu offers for the selected elements of all types; without any, only to paste. */
export function elementMenu(
  elements: ElementModel[],
  execute: (command: CommandName, params?: unknown) => void,
): ContextMenuItem[] {
  const { groupService, hyperlinkService } = serviceAccessor
  const elemIds = elements.map(({ id }) => id)
  const [first] = elements
  const isOne = elements.length === 1
  const isLocked = elements.some(({ ctrlElement }) => ctrlElement.getIsLocked())
  const run =
    (command: CommandName, params: unknown = { elemIds }) =>
    () =>
      execute(command, params)
  const when = (isShown: boolean, item: ContextMenuItem) => (isShown ? [item] : [])

  const paste = { ...editMenuItems.paste, key: 'paste', groupOrder: 10, onClick: run('pasteElements') }
  if (!first) return [paste]
  const hasLink = hyperlinkService.containHyperlink(elements)
  const hasRotateOrigin = elements.every(({ ctrlElement }) =>
    rotateOriginElementTypes.includes(ctrlElement.getElementType()),
  )
  const showsRotateOrigin = elements.every(({ data }) => data.get('showRotateOrigin'))
  return [
    { ...editMenuItems.copy, key: 'copy', groupOrder: 10, onClick: run('copyElements') },
    { ...editMenuItems.cut, key: 'cut', groupOrder: 10, onClick: run('cutElements') },
    paste,
    { ...editMenuItems.delete, key: 'delete', groupOrder: 20, onClick: run('deleteElements') },
    {
      key: 'order',
      label: '排列',
      groupOrder: 25,
      subMenu: [
        { key: 'toTop', label: '置于顶层', groupOrder: 1, onClick: run('elementToTop') },
        { key: 'up', label: '上移一层', groupOrder: 1, onClick: moveLayer(elemIds, 1) },
        { key: 'down', label: '下移一层', groupOrder: 1, onClick: moveLayer(elemIds, -1) },
        { key: 'toBottom', label: '置于底层', groupOrder: 1, onClick: run('elementToBottom') },
        ...when(!isLocked, {
          key: 'left',
          label: '向左旋转 90°',
          groupOrder: 2,
          onClick: run('rotateElement', { angleInDegree: -90 }),
        }),
        ...when(!isLocked, {
          key: 'right',
          label: '向右旋转 90°',
          groupOrder: 2,
          onClick: run('rotateElement', { angleInDegree: 90 }),
        }),
      ],
    },
    ...when(groupService.canGroup(elemIds), {
      key: 'group',
      label: '组合',
      shortcutKey: `${commandOrCtrlKey}+G`,
      groupOrder: 25,
      onClick: run('group'),
    }),
    ...when(isOne && !isLocked && groupService.isGroup(first.id), {
      key: 'unGroup',
      label: '取消组合',
      shortcutKey: `${commandOrCtrlKey}+Shift+G`,
      groupOrder: 25,
      onClick: run('unGroup', { elemId: first.id }),
    }),
    // Members of a group are locked with it.
    ...when(isLocked || elements.every(({ id, ctrlElement }) => ctrlElement.canLock() && !groupService.isGrouped(id)), {
      key: 'lock',
      label: isLocked ? '解除锁定' : '锁定',
      groupOrder: 25,
      onClick: run('setLock', { elemIds, isLocked: !isLocked }),
    }),
    ...when(!isLocked && elements.every(({ ctrlElement }) => ctrlElement.canFlip()), {
      key: 'mirror',
      label: '镜像副本',
      groupOrder: 25,
      subMenu: [
        { key: 'horizontal', label: '放在右边', groupOrder: 1, onClick: run('horizontalMirrorCommand') },
        { key: 'vertical', label: '放在下边', groupOrder: 1, onClick: run('verticalMirrorCommand') },
      ],
    }),
    ...when(hasRotateOrigin, {
      key: 'rotateOrigin',
      label: showsRotateOrigin ? '隐藏旋转中心' : '显示旋转中心',
      groupOrder: 25,
      onClick: run('switchRotateOriginPointVisibility', { toVisible: !showsRotateOrigin }),
    }),
    ...when(canEditLink(elements), {
      ...editMenuItems[hasLink ? 'editHyperlink' : 'addHyperlink'],
      key: 'editHyperlink',
      groupOrder: 30,
      onClick: run('showHyperlinkModal', first.id),
    }),
    ...when(hasLink && !isLocked, {
      ...editMenuItems.removeHyperlink,
      key: 'removeHyperlink',
      groupOrder: 30,
      onClick: run('deleteHyperlink'),
    }),
    ...when(
      // Masks in groups aren't drawn.
      elements.every(({ id, ctrlElement }) => ctrlElement.canAddMask() && !groupService.isGrouped(id)),
      { ...editMenuItems.addMask, key: 'addMask', groupOrder: 40, onClick: () => recordStep(run('addMask')) },
    ),
    ...when(
      elements.every(({ ctrlElement }) => ctrlElement.canRemoveMask()),
      { ...editMenuItems.removeMask, key: 'removeMask', groupOrder: 40, onClick: () => recordStep(run('removeMask')) },
    ),
  ]
}
