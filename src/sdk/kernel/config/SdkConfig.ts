import type { DebugConfig } from './localSwitches'
import type { SaveRecord } from '../base/SaveRecord'
import type { EditMode } from '../ids/IConfigService'
import type { CompoundDocument, StorageModel } from '../ids/IStorageService'
import type { AnalyticsSignature } from '../monitor/analyticsRequest'
import type { LogLevel } from '../ids/ILogService'

export interface SlideRange {
  rangeItemType: 'slideId' | 'slideIndex'
  range: (string | number)[]
}

/** How a host names the courseware to open. */
export interface DataProviderOptions {
  accessType?: 'normal' | 'share' | 'once'
  /** The courseware's id, for normal access. */
  vxpakId?: string
  version?: number | string
  /** One-time code, for "once". */
  accessCode?: string
  /** Base address of the courseware service; without one, paths are relative to the page. */
  baseURL?: string
  /** Opens only these slides. */
  expectedSlideRangeMeta?: SlideRange
  /** Stored id of the slide to start on. Unknown or missing: the first one. */
  slideId?: string
  [option: string]: unknown
}

export type DataProvider =
  /** Opened from the courseware service. */
  | { type: 'fetch'; options?: DataProviderOptions; data?: undefined }
  /** The host has fetched the document already. */
  | { type: 'local'; options?: DataProviderOptions; data: CompoundDocument }
  /** The host hands over the records themselves. */
  | { type: 'model'; options?: DataProviderOptions; data: StorageModel & { sketchpad?: unknown } }

export interface WidgetLook {
  widgetColor?: string
  backgroundColor?: string
  pointWidth?: string | number
  pointHeight?: string | number
  ctrlResizeLimit?: number
  btnSlotVisibility?: boolean
}

export interface PagerConfig {
  showLastPageAddIcon?: boolean
  maxAddPage?: number
}

export interface UserInterface {
  kernel?: {
    stage?: {
      stageContainerId?: string
      backgroundColor?: string
      /** "picture" and "gridPicture" show pictures. `true` plays without shortcuts. */
      playMode?: string | true
      focusKeyboard?: boolean
      stageTool?: object
    }
    slide?: { enableOverflow?: boolean; scrollbar?: boolean }
    element?: {
      /** Base address of the tool pages. */
      thirdResourceUrl?: string
      /** Run properties that new text starts with. */
      text?: SaveRecord
    }
    slot?: { widget?: WidgetLook; pager?: PagerConfig }
  }
  workbench?: { thumbnail?: object }
}

/** What the SDK tells its host. The play runtime defines what it hands over. */
export interface LifeCycle {
  errorCaptured?(report: unknown): void
  afterStageMount?(api: unknown, play: unknown): void
  afterSlideMount?(api: unknown): void
  onExpectedSlideLoadException?(leftOut: SlideRange, meta: SlideRange): void
}

/** Functions that only the host can offer, by name. */
export interface InjectedFunctions {
  createFeedBack?(...args: unknown[]): unknown
  getCoursewareScreenshot?(request: unknown): unknown
  getHtmlScreenshot?(request: unknown): unknown
}

export interface AnalyticsReport {
  enable?: boolean
  appId?: string
  reportUrl?: string
  publicProps?: Record<string, unknown>
  signature?: AnalyticsSignature
}

/** Base addresses of the maker's tool pages; by default that of the SDK's page. */
export interface ToolServers {
  production?: string
  /** In the environment "test". Those left out are tried out on the server of production. */
  test?: {
    /** Experiments and dictations. */
    experiments?: string
    /** Videos and the drawing board. */
    videos?: string
    /** The question bank and the editor for physics diagrams, also in the environment "development". */
    extensions?: string
  }
}

export interface SdkOptions {
  initialization?: { language?: string; environment?: 'development' | 'test' | 'production' }
  userInterface?: UserInterface
  lifeCycle?: LifeCycle
  /** A player without the editing layer. */
  isLite?: boolean
  /**
   * The host asks for a slide only while it shows, so the stage comes with the first one and the others are read after it.
   * While editing, and in a lite start, all slides are read first.
   */
  opensAtFirstSlide?: boolean
  /** Every element reports itself locked. */
  readonlyMode?: boolean
  injectFunctions?: InjectedFunctions
  /** The only location that element types may be loaded from at run time. */
  remoteComponentUrl?: string
  /** Where the pages lie that play some kinds of activities: a host with its port, or an origin. By default the SDK's own. */
  activityPageHost?: string
  toolServers?: ToolServers
  /** Where the desktop application's resources are on the web. */
  staticResourceUrl?: string
  /** Address of an online encyclopaedia's articles, to which their titles are appended. */
  encyclopediaUrl?: string
  /** Shared with the courseware service, which takes no changes without it. */
  coursewareSigningKey?: string
  disableComposite?: boolean
  /** Whether the host's user is signed in. */
  isAuth?: boolean
  analyticsReport?: AnalyticsReport
  loading?: { formatter?: string }
}

/** The record that a host starts the SDK with. */
export interface SdkConfig {
  /** Where the SDK draws. */
  container: HTMLElement
  dataProvider: DataProvider
  editMode?: `${EditMode}`
  showLoading?: boolean
  logLevel?: LogLevel
  debug?: boolean
  debugConfig?: DebugConfig
  options?: SdkOptions
}
