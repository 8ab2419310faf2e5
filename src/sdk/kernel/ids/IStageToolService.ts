import type { ComponentType, ReactNode } from 'react'
import type { IDisposable } from '../base/Disposable'
import type { Event } from '../base/Emitter'
import type { Size } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'
import type { SlideActionChange } from './IHistoryService'

/** The look of the bar. */
export enum StageToolMode {
  default = 'default',
  concise = 'concise',
  customize = 'customize',
}

export enum StageToolPlatform {
  pc = 'pc',
  mobile = 'mobile',
}

export enum StagePlayMode {
  /** Ordinary courseware. */
  none = '',
  picture = 'picture',
  gridPicture = 'gridPicture',
}

/** Of a host's setting, which may also say other things. */
export const pictureMode = (setting: unknown): StagePlayMode =>
  setting === StagePlayMode.picture || setting === StagePlayMode.gridPicture ? setting : StagePlayMode.none

/** The slots of the bar, in the order in which they are visited. */
export enum StageToolSlot {
  operateToolSlot = 'operateToolSlot',
  teachToolSlot = 'teachToolSlot',
  slideToolSlot = 'slideToolSlot',
  customTeachToolSlot = 'customTeachToolSlot',
}

export enum StageToolTrigger {
  click = 'click',
  dbClick = 'dbClick',
}

/** Keys of the built-in items and of the groups in the more menu. */
export enum StageToolKey {
  pager = 'INNER_PAGER',
  fullscreen = 'INNER_FULLSCREEN',
  more = 'INNER_MORE',
  revoke = 'INNER_REVOKE',
  redo = 'INNER_REDO',
  selector = 'INNER_SELECTOR',
  return = 'INNER_RETURN',
  minimize = 'INNER_MINIMIZE',
  insertVx = 'INNER_INSERT_VX',
  rotate = 'INNER_ROTATE',
  zoomIn = 'INNER_ZOOM_IN',
  zoomOut = 'INNER_ZOOM_OUT',
  clean = 'INNER_CLEAN',
  common = 'INNER_COMMON',
  subject = 'INNER_SUBJECT',
  source = 'INNER_SOURCE',
}

/** Keys of the items inside a group of the more menu. */
export enum MoreMenuItemKey {
  Shape = 'Shape',
  Timer = 'Timer',
  Pinyin = 'PinyinCard',
  Hanzi = 'HanziCard',
  Poetry = 'ClassicalWorkElement',
  GeometryElement = 'GeometryElement',
  Dictation = 'Dictation',
  RuledPaper = 'RuledPaper',
  WordCard = 'EnglishWordCard',
  NoBookExperiment = 'NoBookExperiment',
  Video = 'Video',
  TeachingDrawingBoard = 'TeachingDrawingBoard',
  QuestionCard = 'QuestionCard',
  MathFunction = 'MathFunction',
  ChemicalFormula = 'ChemicalFormula',
}

export interface StageToolItemGroup {
  id: string
  title?: string | (() => string)
  items: Record<string, StageToolSlotItem>
}

export interface StageToolSlotItem {
  /** By which the item is selected, shown and hidden. */
  id?: string
  title?: string | (() => string)
  // A custom view gets what the bar has for it.
  // oxlint-disable-next-line typescript/no-explicit-any
  icon?: string | ComponentType<any> | ReactNode
  // oxlint-disable-next-line typescript/no-explicit-any
  customComponent?: ComponentType<any> | ReactNode
  popupContent?(props: { setVisibility(isVisible: boolean): void }): ReactNode
  childrenItems?: Record<string, StageToolItemGroup>
  show?: boolean
  /** Ascending; 0 and absent come last. */
  priority?: number
  activable?: boolean
  defaultActivated?: boolean
  canChangeActiveStatus?: boolean
  canToggle?: boolean
  preventDefault?: boolean
  beforeClick?(): boolean
  onClick?(context?: { setVisibility(isVisible: boolean): void }): void
  onActiveStatusChange?(isActive: boolean): void
  onPopupVisibleBeforeChange?(isVisible: boolean, isActiveItem: boolean): boolean
  isNeedToAuth?: boolean
}

export interface StageToolSlotConfig {
  show?: boolean
  slotItems?: Record<string, StageToolSlotItem>
}

export interface StageToolConfig {
  show?: boolean
  theme?: `${StageToolMode}`
  platform?: `${StageToolPlatform}`
  custom?: Partial<Record<`${StageToolPlatform}`, Partial<Record<`${StageToolSlot}`, StageToolSlotConfig>>>>
}

/** What the bar and its custom views may do. */
export interface StageToolServiceApi {
  prev(): Promise<boolean | undefined>
  next(): Promise<boolean | undefined>
  goto(slideIndex: number): void
  /** Counted from 1. */
  getCurrentSlideIndex(): number
  getSlidesLength(): number
  getThumbnailsHTML(slideIds: string[]): Promise<unknown>[]
  getSlideIds(): string[]
  getScaleRatio(): number
  getSlideSize(slideId: string): Size
  getPrevPlayDone(): boolean
  getNextPlayDone(): boolean
  onSlideActionChange(listener: (changes: Record<string, SlideActionChange>) => void): IDisposable
  setActiveMenu(path: string[]): void
  getActiveMenu(): string[]
}

/** The tool bar along the bottom of the stage while playing. */
export interface IStageToolService {
  forceUpdateStageTool(): void
  getProps(): { config: StageToolConfig; serviceApi: StageToolServiceApi }
  getPlayMode(): `${StagePlayMode}`
  getServiceInjectionAPI(): StageToolServiceApi
  updateStageToolConfig(change: StageToolConfig): void
  updateStagePlayMode(playMode: `${StagePlayMode}`): void
  setActiveKey(key: string): void
  getActiveKey(): string
  mergeSlotItems(
    slot: `${StageToolSlot}`,
    slotItems: Record<string, StageToolSlotItem>,
    platform?: `${StageToolPlatform}`,
  ): void
  setSlotItemVisibility(id: string, isShown: boolean): void
  setStageToolSlotsVisibility(slots: Partial<Record<`${StageToolSlot}`, boolean>>): void
  setTool(key?: string): void
  setFullScreen(isFullScreen: boolean): void
  triggerSubjectsToolsClick(type: string, isLogin: boolean): void
  changeTool(item?: StageToolSlotItem): void
  triggerStageToolThemeConfigUpdate(): void
  triggerShapeSelectorClick(): void
  cleanUp(): void
  next(): Promise<boolean | undefined>
  prev(): Promise<boolean | undefined>
  onSetToolEvent: Event<string>
  onSetFullScreenEvent: Event<boolean>
  onChangeToolEvent: Event<StageToolSlotItem | undefined>
  onStageToolThemeConfigUpdate: Event<void>
  onSubjectsToolsClick: Event<{ type: string; isLogin: boolean }>
  onShapeSelectorClick: Event<void>
}
export const IStageToolService: ServiceId<IStageToolService> = Symbol('IStageToolService')

/** The tools for a way of playing, before the host's own settings. Whoever knows all tools binds it. */
export type StageToolPresets = (playMode: `${StagePlayMode}`) => StageToolConfig
export const StageToolPresets: ServiceId<StageToolPresets> = Symbol('StageToolPresets')
