/*
 * Merges the host's options over the defaults and answers questions about the result. The getters
 * read the current config at each call, so they follow updateConfig, which puts a newly merged
 * object in its place; a config kept from before then goes stale. resetLoginStatus instead writes
 * into the current options.
 */
import { mergeWith } from 'lodash-es'
import { isValidElement } from 'react'
import { injectable, unmanaged } from '../di/container'
import { EditMode, type DeepPartial, type IConfigService } from '../ids/IConfigService'
import { LogLevel } from '../ids/ILogService'
import { localSwitches } from './localSwitches'
import type { InjectedFunctions, SdkConfig, SdkOptions } from './SdkConfig'

const sdkDefaultConfig = {
  logLevel: LogLevel.ERROR,
  debug: false,
  options: {
    initialization: { language: 'zh-CN', environment: 'development' },
    encyclopediaUrl: 'https://zh.wikipedia.org/wiki/',
    userInterface: { kernel: { stage: { stageContainerId: 'StageWrap' }, slot: {} } },
  },
}

/** Later sources win, member by member. Nodes, views and whole coursewares are taken over as they are. */
function mergeConfigs(...sources: object[]): SdkConfig {
  // Returning undefined leaves the member to lodash, which merges plain objects deeply and arrays
  // index by index: [1, 2, 3] changed by [9] gives [9, 2, 3]. A change that holds undefined
  // doesn't clear a value. The empty first target keeps the sources themselves unchanged.
  return mergeWith({}, ...sources, (_old: unknown, value: unknown, key: string) =>
    key === 'container' || key === 'data' || isValidElement(value) ? value : undefined,
  )
}

@injectable()
export class ConfigService implements IConfigService {
  config!: SdkConfig

  constructor(@unmanaged() options: SdkConfig) {
    this.init(options)
  }

  init(options: SdkConfig) {
    this.config = mergeConfigs(sdkDefaultConfig, options)
    // What the host sets wins over local storage. It is assigned on the merged copy, so the host's
    // own record isn't written to.
    this.config.debugConfig = { ...localSwitches(), ...options.debugConfig }
  }

  updateConfig(change: DeepPartial<SdkConfig>) {
    this.config = mergeConfigs(this.config, change)
  }

  getDataProvider() {
    return this.config.dataProvider
  }

  getLifeCycle() {
    return this.options.lifeCycle
  }

  getUserInterface() {
    return this.options.userInterface!
  }

  getDebugConfig() {
    return this.config.debugConfig!
  }

  getEditMode() {
    return this.config.editMode
  }

  isEditMode() {
    return this.config.editMode === EditMode.edit
  }

  isLite() {
    return Boolean(this.options.isLite)
  }

  opensAtFirstSlide() {
    return Boolean(this.options.opensAtFirstSlide) && !this.isEditMode() && !this.isLite()
  }

  isReadOnlyMode() {
    return Boolean(this.options.readonlyMode)
  }

  isOverflowMode() {
    const enableOverflow = this.kernel?.slide?.enableOverflow
    // An explicit false also counts, so it turns overflow off even while editing.
    return typeof enableOverflow === 'boolean' ? enableOverflow : this.isEditMode() && !this.isLite()
  }

  getThirdResourceUrl() {
    return this.kernel?.element?.thirdResourceUrl
  }

  getLogLevel() {
    return this.config.logLevel ?? LogLevel.ERROR
  }

  getDebug() {
    return this.config.debug ?? false
  }

  getEnvironment() {
    return this.options.initialization?.environment
  }

  getInjectFunction<Name extends keyof InjectedFunctions>(name: Name) {
    const { injectFunctions } = this.options
    // Null without any injected functions, but undefined when only this one is missing; callers
    // must allow for both.
    return injectFunctions ? injectFunctions[name] : null
  }

  getWidgetConfig() {
    return this.kernel?.slot?.widget
  }

  getPagerConfig() {
    return this.kernel?.slot?.pager
  }

  getBaseURL() {
    return this.config.dataProvider?.options?.baseURL
  }

  disableComposite() {
    return this.options.disableComposite ?? false
  }

  isLogin() {
    // Strict, so a text such as "true" from an untyped host doesn't count.
    return this.options.isAuth === true
  }

  /** An arrow, because the host gets it as a plain function. */
  resetLoginStatus = (isAuth: boolean) => {
    this.options.isAuth = isAuth
  }

  /** The defaults see to it that there are some. */
  private get options(): SdkOptions {
    return this.config.options!
  }

  private get kernel() {
    return this.options.userInterface?.kernel
  }
}
