import type { DebugConfig } from '../config/localSwitches'
import type {
  DataProvider,
  InjectedFunctions,
  LifeCycle,
  PagerConfig,
  SdkConfig,
  UserInterface,
  WidgetLook,
} from '../config/SdkConfig'
import type { ServiceId } from '../di/container'
import type { LogLevel } from './ILogService'

export enum EditMode {
  edit = 'edit',
  play = 'play',
}

export type DeepPartial<T> = T extends (...args: never[]) => unknown
  ? T
  : T extends object
    ? { [Key in keyof T]?: DeepPartial<T[Key]> }
    : T

/** Answers every question about how the SDK was started. */
export interface IConfigService {
  /** The host's record merged over the defaults. */
  readonly config: SdkConfig
  init(options: SdkConfig): void
  updateConfig(change: DeepPartial<SdkConfig>): void
  getDataProvider(): DataProvider
  getLifeCycle(): LifeCycle | undefined
  getUserInterface(): UserInterface
  getDebugConfig(): DebugConfig
  getEditMode(): `${EditMode}` | undefined
  isEditMode(): boolean
  isLite(): boolean
  /** The other slides are read once the first one shows. */
  opensAtFirstSlide(): boolean
  isReadOnlyMode(): boolean
  /** Whether the slide may be larger than the stage and scroll in it. */
  isOverflowMode(): boolean
  getThirdResourceUrl(): string | undefined
  getLogLevel(): LogLevel
  getDebug(): boolean
  getEnvironment(): string | undefined
  /** Null when the host injected no functions at all. */
  getInjectFunction<Name extends keyof InjectedFunctions>(name: Name): InjectedFunctions[Name] | null | undefined
  getWidgetConfig(): WidgetLook | undefined
  getPagerConfig(): PagerConfig | undefined
  getBaseURL(): string | undefined
  disableComposite(): boolean
  isLogin(): boolean
  resetLoginStatus(isAuth: boolean): void
}
export const IConfigService: ServiceId<IConfigService> = Symbol('IConfigService')
