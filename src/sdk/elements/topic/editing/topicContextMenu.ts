/*
 * Builds the context menu for the selected nodes of a mind map, replacing the default one. One
 * flat list holds all items, and `shouldShow` and `shouldDisable` callbacks decide later which of
 * them apply to a root, a branch, a summary or a relation line. Clicks go either to the topic
 * controller or, through `run`, to the command service. The number of selected elements is read
 * once while the menu is built, whereas the callbacks ask the controller about its nodes when they
 * are called.
 */
import {
  ContextMenuMergeStrategy,
  type ContextMenuConfiguration,
  type ContextMenuItem,
} from '../../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../../editing/context-menu/editMenuItems'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ILogService } from '../../../kernel/ids/ILogService'
import { MindType } from '../records/topicRecords'
import type { TopicController } from '../TopicController'

/**
 * Returns a handler and executes nothing yet, so it can be given to `onClick` directly. Code that
 * wants the command at once has to call the result, as in `run('cutElements')()`.
 */
const run = (command: string, parameters?: unknown) => () =>
  serviceAccessor.commandService.executeCommand(command, parameters)

/** In place of the menu of elements, while nodes are selected. */
export function topicContextMenu(topic: TopicController): ContextMenuConfiguration | undefined {
  // The first selected node is enough to tell whether there is a menu, and it is the one passed on
  // when a relation line is cut.
  const [nodeId] = topic.getSelectedIds()
  if (nodeId === undefined) return undefined
  const { hyperlinkService, selectionService } = serviceAccessor
  // With several elements selected, what is left are the items without a condition: copy, cut,
  // paste and delete.
  const isOneElement = selectionService.getSelectedElementIds().length === 1
  const isOnlyElement = () => isOneElement
  // True for a node of the tree below the root. Summaries and relation lines have no siblings or
  // parent to insert, so they are left out along with the root.
  const isBranch = () =>
    isOneElement && !topic.hasSelectRootNode() && !topic.hasSelectedSummaryNode() && !topic.hasSelectedRelationNode()
  // Serves both ways: it disables adding a link and shows the items for editing and removing one.
  // Several selected elements count as having none.
  const hasLink = () => {
    const elements = selectionService.getSelectedElements()
    return elements.length === 1 && hyperlinkService.containHyperlink(elements)
  }
  // The element id is read at the click, not when the menu is built. Adding and editing a link
  // open the same dialog.
  const openLinkDialog = () => run('showHyperlinkModal', selectionService.getSelectedElementIds()[0])()
  // The position decides the key: the first entry becomes the one for up, whatever follows the one
  // for down. `getMoveConfig` must therefore give them in this order, and a third entry would
  // repeat a key.
  const moveItems = topic.getMoveConfig().map(({ title, onClick, disabled }, index): ContextMenuItem => ({
    key: index === 0 ? 'node-order-up' : 'node-order-down',
    label: `顺序${title}`,
    groupOrder: 620,
    shouldDisable: disabled,
    onClick,
  }))

  const contextMenu: ContextMenuItem[] = [
    { ...editMenuItems.copy, key: 'node-copy', groupOrder: 500, onClick: run('copyElements') },
    {
      ...editMenuItems.cut,
      key: 'node-cut',
      groupOrder: 500,
      // A relation line has its own way of being cut, the one that the key shortcut of the line
      // uses too. All other nodes take the general command.
      onClick: () => (topic.hasSelectedRelationNode() ? topic.cutRelationNode(nodeId) : run('cutElements')()),
    },
    { ...editMenuItems.paste, key: 'node-paste', groupOrder: 500, onClick: run('pasteElements') },
    { ...editMenuItems.delete, key: 'node-delete', groupOrder: 500, onClick: () => topic.deleteNode() },
    {
      key: 'root-node-insert',
      label: '插入下级主题',
      groupOrder: 550,
      // The root gets this single item in place of the submenu for branches, as only a child can
      // be added to it.
      shouldShow: () => isOneElement && topic.hasSelectRootNode(),
      onClick: () => topic.toolInsertChild(),
    },
    {
      key: 'node-insert',
      label: '插入节点',
      groupOrder: 600,
      shouldShow: isBranch,
      subMenu: [
        { key: 'node-insert-same', label: '同级', groupOrder: 620, onClick: () => topic.topicInsertSibling() },
        { key: 'node-insert-upon', label: '上级', groupOrder: 620, onClick: () => topic.topicInsertParent() },
        { key: 'node-insert-below', label: '下级', groupOrder: 620, onClick: () => topic.toolInsertChild() },
      ],
    },
    { key: 'node-order', label: '顺序', groupOrder: 600, shouldShow: isBranch, subMenu: moveItems },
    {
      key: 'node-add',
      label: '添加',
      groupOrder: 600,
      shouldShow: isOnlyElement,
      subMenu: [
        { key: 'add-node-media', label: '多媒体', groupOrder: 620, onClick: chooseMedia },
        {
          key: 'add-node-contact',
          label: '联系',
          groupOrder: 620,
          // A relation line can't be the start of another one.
          shouldShow: () => !topic.hasSelectedRelationNode(),
          onClick: () => topic.fireCreateRelationEvent(),
        },
        {
          key: 'add-node-summary',
          label: '总结',
          groupOrder: 620,
          // Summaries belong to branches, and the fishbone layout has no room for them.
          shouldShow: () => isBranch() && !topic.isFishMap(),
          onClick: () => topic.addSummary(),
        },
        {
          ...editMenuItems.addHyperlink,
          key: 'add-node-hyperlink',
          groupOrder: 640,
          shouldDisable: hasLink,
          onClick: openLinkDialog,
        },
        {
          key: 'add-node-mask',
          label: '遮罩',
          groupOrder: 640,
          // Adding is disabled once there is a mask; the item for removing it appears under the
          // same condition.
          shouldDisable: () => topic.selectedNodeHasMask(),
          onClick: () => topic.toggleMask(true),
        },
      ],
    },
    {
      key: 'topic-type-switch',
      label: '切换思维导图',
      groupOrder: 700,
      shouldShow: isOnlyElement,
      subMenu: [
        {
          key: 'topic-brainMap',
          label: '思维导图',
          groupOrder: 720,
          shouldShow: () => !topic.isMindMap(),
          onClick: () => topic.changeMindType(MindType.BrainMap),
        },
        {
          key: 'topic-fishbone',
          label: '鱼骨图',
          groupOrder: 720,
          // Has a second condition besides not being the current type: the map must be able to
          // become a fishbone. A map with a summary, for instance, isn't offered it.
          shouldShow: () => !topic.isFishMap() && topic.isCanTransformToFishBone(),
          onClick: () => topic.changeMindType(MindType.Fishbone),
        },
        {
          key: 'topic-organization',
          label: '组织结构图',
          groupOrder: 720,
          shouldShow: () => !topic.isOrgMap(),
          onClick: () => topic.changeMindType(MindType.Organization),
        },
      ],
    },
    {
      ...editMenuItems.editHyperlink,
      key: 'edit-node-hyperlink',
      groupOrder: 750,
      shouldShow: hasLink,
      onClick: openLinkDialog,
    },
    {
      ...editMenuItems.removeHyperlink,
      key: 'remove-node-hyperlink',
      groupOrder: 750,
      shouldShow: hasLink,
      onClick: run('deleteHyperlink'),
    },
    {
      key: 'remove-mask',
      label: '移除遮罩',
      groupOrder: 750,
      shouldShow: () => isOneElement && topic.selectedNodeHasMask(),
      onClick: () => topic.toggleMask(false),
    },
  ]
  // Override makes this list stand in place of the general menu, which is why copy, cut, paste and
  // delete are repeated above.
  return { mergeStrategy: ContextMenuMergeStrategy.override, contextMenu }
}

/** The host lets the user choose files and hands them to `insertMedia`. Not every host can. */
function chooseMedia() {
  try {
    run('insertMediaForMindMap')()
  } catch (error) {
    // A command that throws ends in a warning, so the click on the menu item doesn't fail.
    orvuDepsContainer.get(ILogService).warn('No media were chosen for the mind map.', error)
  }
}
