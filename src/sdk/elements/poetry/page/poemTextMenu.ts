import {
  ContextMenuCategory,
  ContextMenuPriority,
  type ContextMenuItem,
  type SpecialContextMenuConfiguration,
} from '../../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../../editing/context-menu/editMenuItems'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { isTranslation } from '../records/PoemRecord'
import type { ClassicalWorkElementController } from './ClassicalWorkElementController'

export const uploadPoemItem = (page: ClassicalWorkElementController): ContextMenuItem => ({
  key: 'upload-poetry',
  label: '上传至我的古诗词',
  groupOrder: 200,
  category: ContextMenuCategory.stage,
  shouldShow: () => !page.isEditing && !page.texts.selection,
  onClick: () => page.handleUploadPoetry(),
})

/** The menu on the words of a page while these are not edited. */
export function poemTextMenu(displayId: string, page: ClassicalWorkElementController): SpecialContextMenuConfiguration {
  const { texts, ctrlAnnotation, ctrlKeyPoint, ctrlMask } = page
  const { commandService } = serviceAccessor
  const hasSelection = () => texts.selection !== undefined
  const isLineSelected = () => hasSelection() && !texts.isAnnotationCurrent
  const isOriginalSelected = () => isLineSelected() && !isTranslation(texts.current!.editorName)

  return {
    displayId,
    visibilityPriorityWhenBubble: ContextMenuPriority.important,
    contextMenu: [
      {
        ...editMenuItems.copy,
        key: 'poetry-copy',
        groupOrder: 100,
        shouldShow: hasSelection,
        onClick: () => void commandService.executeCommand('copyText'),
      },
      {
        ...editMenuItems.paste,
        key: 'poetry-paste',
        groupOrder: 100,
        shouldShow: () => !isLineSelected(),
        onClick: async () => void (await commandService.executeCommand('pasteElements')),
      },
      uploadPoemItem(page),
      {
        key: 'add-annotation',
        label: '注释',
        groupOrder: 300,
        shouldShow: () => isOriginalSelected() && !ctrlAnnotation.isOverlayAnnotation(),
        onClick: () => ctrlAnnotation.addAnnotationData(),
      },
      {
        key: 'remove-annotation',
        label: '取消注释',
        groupOrder: 300,
        shouldShow: () => isOriginalSelected() && ctrlAnnotation.isOverlayAnnotation(),
        onClick: () => ctrlAnnotation.removeAnnotationData(),
      },
      {
        key: 'add-emphasis',
        label: '标重点',
        groupOrder: 300,
        shouldShow: () => hasSelection() && !ctrlKeyPoint.isKeyPointOverlap(),
        onClick: () => ctrlKeyPoint.addKeyPoint(),
      },
      {
        key: 'remove-emphasis',
        label: '取消重点',
        groupOrder: 300,
        shouldShow: () => hasSelection() && ctrlKeyPoint.isKeyPointOverlap(),
        onClick: () => ctrlKeyPoint.removeKeyPoint(),
      },
      {
        key: 'add-poetry-mask',
        label: '添加遮罩',
        groupOrder: 300,
        shouldShow: () => isLineSelected() && !ctrlMask.isMaskOverlap(),
        onClick: () => ctrlMask.addMaskData(),
      },
      {
        key: 'remove-poetry-mask',
        label: '取消遮罩',
        groupOrder: 300,
        shouldShow: () => isLineSelected() && ctrlMask.isMaskOverlap(),
        onClick: () => ctrlMask.removeMaskData(),
      },
    ],
  }
}
