import {
  PictureInsertTool,
  PictureMinimizeTool,
  PictureReturnTool,
  PictureRotateTool,
  PictureZoomTool,
} from '../elements/picture/display-mode/pictureDisplayTools'
import { SketchpadClearTool } from '../elements/sketchpad/SketchpadClearTool'
import { FontIcon } from '../icons/FontIcon'
import { orvuDepsContainer } from '../kernel/di/container'
import { ICommandService } from '../kernel/ids/ICommandService'
import { II18ner } from '../kernel/ids/II18ner'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISketchpadService } from '../kernel/ids/ISketchpadService'
import {
  StagePlayMode,
  StageToolKey,
  StageToolMode,
  StageToolPlatform,
  type StageToolPresets,
  type StageToolSlotItem,
} from '../kernel/ids/IStageToolService'
import { os } from '../kernel/utils/os'
import { MobilePageSwitcher } from '../play/pager/MobilePageSwitcher'
import { StageToolPager } from '../play/pager/StageToolPager'
import { FullscreenButton } from '../play/stage-tool/FullscreenButton'
import { moreMenuGroups } from './moreMenuGroups'

type SlotItems = Record<string, StageToolSlotItem>

const isDrawing = () => orvuDepsContainer.get(ISketchpadService).getIsDrawing()
/** Looked up each time the item is drawn, as the language may change. */
const text = (key: string) => () => orvuDepsContainer.get(II18ner).formatMessage(`stageTool:${key}`)

/** Clicking it leaves the active tool as it is. */
const actsOnce = { activable: false, defaultActivated: false, canChangeActiveStatus: false }

const selector = (): StageToolSlotItem => ({
  id: StageToolKey.selector,
  title: text('selector'),
  icon: <FontIcon name="tool-choose-32" />,
  activable: true,
  defaultActivated: true,
  priority: 1,
})

const revoke = (): StageToolSlotItem => ({
  id: StageToolKey.revoke,
  title: text('undo'),
  icon: <FontIcon name="tool-revocation-32" />,
  ...actsOnce,
  priority: 10,
  onClick() {
    if (!isDrawing()) orvuDepsContainer.get(ICommandService).executeCommand('undo')
  },
})

const pager = (): SlotItems => ({
  [StageToolKey.pager]: {
    id: StageToolKey.pager,
    customComponent: StageToolPager,
    beforeClick: () => !isDrawing(),
    priority: 10,
  },
})

function lessonTools(): SlotItems {
  return {
    [StageToolKey.selector]: {
      ...selector(),
      onActiveStatusChange(isActive) {
        const selectionService = orvuDepsContainer.get(ISelectionService)
        if (isActive) selectionService.enableSelection()
        else {
          selectionService.setSelectedElementIds([])
          selectionService.disableSelection()
        }
      },
    },
    [StageToolKey.revoke]: revoke(),
    [StageToolKey.redo]: {
      id: StageToolKey.redo,
      title: text('redo'),
      icon: <FontIcon name="tool-redo-32" />,
      ...actsOnce,
      priority: 11,
      onClick: () => void orvuDepsContainer.get(ICommandService).executeCommand('redo'),
    },
    [StageToolKey.more]: {
      id: StageToolKey.more,
      title: text('more'),
      icon: <FontIcon name="tool-more-32" />,
      childrenItems: moreMenuGroups(),
      priority: 20,
    },
  }
}

const displayTools = (): SlotItems => ({
  [StageToolKey.return]: { id: StageToolKey.return, customComponent: PictureReturnTool, priority: 10 },
  [StageToolKey.minimize]: { id: StageToolKey.minimize, customComponent: PictureMinimizeTool, priority: 10 },
  [StageToolKey.insertVx]: { id: StageToolKey.insertVx, customComponent: PictureInsertTool, priority: 10 },
})

const pictureTools = (): SlotItems => ({
  [StageToolKey.selector]: { ...selector(), beforeClick: () => !isDrawing() },
  INNER_EARSE: { show: false },
  [StageToolKey.revoke]: { ...revoke(), preventDefault: true },
  [StageToolKey.clean]: { id: StageToolKey.clean, customComponent: SketchpadClearTool, priority: 10 },
  [StageToolKey.rotate]: { id: StageToolKey.rotate, customComponent: PictureRotateTool, priority: 10 },
  [StageToolKey.zoomOut]: {
    id: StageToolKey.zoomOut,
    customComponent: <PictureZoomTool zoomType="out" />,
    priority: 10,
  },
  [StageToolKey.zoomIn]: { id: StageToolKey.zoomIn, customComponent: <PictureZoomTool zoomType="in" />, priority: 10 },
})

export const stageToolPresets: StageToolPresets = (playMode) => {
  const isLesson = playMode === StagePlayMode.none
  const showsOneSlide = playMode !== StagePlayMode.gridPicture
  const fullscreen = { id: StageToolKey.fullscreen, customComponent: FullscreenButton, priority: 10 }
  const pageSwitcher = { id: StageToolKey.pager, customComponent: MobilePageSwitcher, priority: 10 }
  return {
    show: true,
    theme: StageToolMode.default,
    platform: os.isMobile ? StageToolPlatform.mobile : StageToolPlatform.pc,
    custom: {
      pc: {
        operateToolSlot: {
          show: true,
          slotItems: isLesson ? { [StageToolKey.fullscreen]: fullscreen } : displayTools(),
        },
        teachToolSlot: { show: showsOneSlide, slotItems: isLesson ? lessonTools() : pictureTools() },
        slideToolSlot: { show: showsOneSlide, slotItems: pager() },
      },
      mobile: {
        slideToolSlot: { show: true, slotItems: { [StageToolKey.pager]: pageSwitcher } },
        operateToolSlot: { show: true, slotItems: {} },
        teachToolSlot: { show: true, slotItems: {} },
      },
    },
  }
}
