import { cloneDeep, get as valueAt, pick, toPath } from 'lodash-es'
import { Emitter } from '../kernel/base/Emitter'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../kernel/di/container'
import { IDataAction } from '../kernel/ids/IDataAction'
import { ILogService } from '../kernel/ids/ILogService'
import { perfIndicator } from '../kernel/monitor/perfIndicator'
import { EFieldType, fieldTypeOf, type FieldDeclaration } from './fieldType'
import { producePatches, withPatches, type AtomPatch, type Patch, type PatchedState } from './patches'

type Half = Record<string, unknown>
type HalfName = 'StateField' | 'AttributeField'
type StoreClass = Partial<Record<HalfName, FieldDeclaration>>

/** Keys and list indices from the root of a half, or the same as text with dots between. */
export type FieldPath = string | readonly (string | number)[]

export interface ChangeOptions {
  /** Record state changes for undo. On by default. */
  UNSAFE_STATE_REVERSIBLE?: boolean
  /** Record attribute changes too. Off by default, and logged as a warning when on. */
  UNSAFE_ATTR_REVERSIBLE?: boolean
}

export interface MergeOptions extends ChangeOptions {
  /** Give a field whose value is undefined its declared default back. */
  useDefaultValue?: boolean
}

/** Names and types of the fields that declaration classes hold: `FieldsOf<typeof TextState>`. */
export type FieldsOf<Declarations> = Omit<Declarations, 'prototype'>

type AnyFields = Record<string, any>

/**
 * The fields of one model, in two halves. Views are drawn from the state half, so its changes are announced and can
 * be undone; the attribute half holds what isn't seen. A half is replaced and never changed in place: whoever holds
 * an old one keeps it whole. Subclasses declare their fields in the statics `StateField` and `AttributeField`.
 */
export class ModelData<Fields extends object = AnyFields> {
  static StateField?: object
  static AttributeField?: object

  private __DO_NOT_USE_state: Half = {}
  private __DO_NOT_USE_attribute: Half = {}
  private id = ''
  protected _dataAction = orvuDepsContainer.get(IDataAction)
  protected _log = orvuDepsContainer.get(ILogService)
  private _stateChange = new Emitter<{ patches: Patch[] }>()
  private initDataUpdate = new Emitter()

  onStateChange = this._stateChange.event
  onInitDataUpdate = this.initDataUpdate.event

  // Subclasses may make use of the id.
  constructor(initData: SaveRecord = {}, _id?: string) {
    this.initData(initData)
  }

  setId(id: string) {
    this.id = id
  }

  /** The model's id. The id in the courseware file is the field `id`. */
  getId() {
    return this.id
  }

  initData(data: SaveRecord) {
    try {
      this.__DO_NOT_USE_state = this.fillHalf('StateField', data)
      this.__DO_NOT_USE_attribute = this.fillHalf('AttributeField', data)
    } catch (error) {
      this._log.error(error)
    }
  }

  /** Resets every field to its value in `data` or to its default. Can't be undone. */
  updateData(data: SaveRecord) {
    const state = this.fillHalf('StateField', data)
    const patches = Object.keys(state)
      .filter((key) => state[key] !== this.__DO_NOT_USE_state[key])
      .map((key) => replaceField(key, state[key]))
    this.__DO_NOT_USE_state = state
    this.stateChange(patches)
    this.__DO_NOT_USE_attribute = this.fillHalf('AttributeField', data)
  }

  private fillHalf(half: HalfName, data: SaveRecord): Half {
    const filled = this.getStaticFieldDefaultValue(half)
    for (const key of Object.keys(filled)) if (data[key] !== undefined) filled[key] = data[key]
    return filled
  }

  /** A field in both halves counts as state. Unknown keys are left out. */
  parseStateAndAttribute(data: object, useDefaultValue = false): { state: Half; attr: Half } {
    const state: Half = {}
    const attr: Half = {}
    const defaults: Partial<Record<HalfName, Half>> = {}
    const defaultOf = (half: HalfName, key: string) => (defaults[half] ??= this.getStaticFieldDefaultValue(half))[key]

    for (const [key, value] of Object.entries(data)) {
      const isMissing = useDefaultValue && value === undefined
      if (Object.hasOwn(this.__DO_NOT_USE_state, key)) state[key] = isMissing ? defaultOf('StateField', key) : value
      else if (Object.hasOwn(this.__DO_NOT_USE_attribute, key))
        attr[key] = isMissing ? defaultOf('AttributeField', key) : value
    }
    return { state, attr }
  }

  merge(data: object, options: MergeOptions = {}): this {
    const { UNSAFE_STATE_REVERSIBLE = true, UNSAFE_ATTR_REVERSIBLE = false, useDefaultValue = false } = options
    const { state, attr } = this.parseStateAndAttribute(data, useDefaultValue)

    const oldState = this.__DO_NOT_USE_state
    if (changesHalf(oldState, state)) {
      // A patch for each key: undo must not take back what others have changed since, unrecorded.
      const patches = replaceFields(state)
      this.__DO_NOT_USE_state = { ...oldState, ...state }
      this.stateChange(patches)
      this.markStateChange('from_merge')
      if (UNSAFE_STATE_REVERSIBLE) this.record(patches, replaceFields(pick(oldState, Object.keys(state))))
    }

    const oldAttribute = this.__DO_NOT_USE_attribute
    if (changesHalf(oldAttribute, attr)) {
      this.__DO_NOT_USE_attribute = { ...oldAttribute, ...attr }
      if (UNSAFE_ATTR_REVERSIBLE) {
        const keys = Object.keys(attr)
        this.warnOfRecordedAttribute(`attr: ${keys.join(',')}`)
        this.record(replaceFields(attr), replaceFields(pick(oldAttribute, keys)))
      }
    }
    return this
  }

  /** Takes over new initial data. A key without a value falls back to its default. */
  update(data: object, fireInitDataUpdate = false) {
    this.merge(data, { useDefaultValue: true })
    if (fireInitDataUpdate) this.initDataUpdate.fire()
  }

  /** The value in a list or record of its own, whose members are shared. */
  get<Key extends keyof Fields & string>(key: Key): Fields[Key]
  get(path: FieldPath): any
  get(path: FieldPath): unknown {
    return shallowCopy(this.getIn(path))
  }

  getSome<Key extends keyof Fields & string>(keys: readonly Key[]): Pick<Fields, Key>
  getSome(keys: readonly string[]): AnyFields
  getSome(keys: readonly string[]): AnyFields {
    return Object.fromEntries(keys.map((key) => [key, this.get(key)]))
  }

  /** The live value: never change it in place. */
  getIn<Key extends keyof Fields & string>(key: Key): Fields[Key]
  getIn(path: FieldPath): any
  getIn(path: FieldPath): unknown {
    if (typeof path === 'string' && !isNested(path))
      return this.__DO_NOT_USE_state[path] ?? this.__DO_NOT_USE_attribute[path]
    return valueAt(this.__DO_NOT_USE_state, path) ?? valueAt(this.__DO_NOT_USE_attribute, path)
  }

  set(key: string, value: unknown, options: ChangeOptions = {}) {
    const { UNSAFE_STATE_REVERSIBLE = true, UNSAFE_ATTR_REVERSIBLE = false } = options
    if (Object.hasOwn(this.__DO_NOT_USE_state, key)) {
      this.changeState([key], value, UNSAFE_STATE_REVERSIBLE)
    } else if (Object.hasOwn(this.__DO_NOT_USE_attribute, key)) {
      const [attribute, patches, inversePatches] = replaceIn(this.__DO_NOT_USE_attribute, [key], value)
      this.__DO_NOT_USE_attribute = attribute
      if (UNSAFE_ATTR_REVERSIBLE) {
        this.warnOfRecordedAttribute(`key: ${key}`)
        this.record(patches, inversePatches)
      }
    } else this.refuse(key)
  }

  /** Changes a nested value. Unlike `set` it announces attribute changes too. */
  setIn(path: FieldPath, value: unknown, options: ChangeOptions = {}) {
    const { UNSAFE_STATE_REVERSIBLE = true, UNSAFE_ATTR_REVERSIBLE = false } = options
    const keys = typeof path === 'string' ? toPath(path) : path
    if (hasPath(this.__DO_NOT_USE_state, keys)) {
      this.changeState(keys, value, UNSAFE_STATE_REVERSIBLE)
    } else if (hasPath(this.__DO_NOT_USE_attribute, keys)) {
      const [attribute, patches, inversePatches] = replaceIn(this.__DO_NOT_USE_attribute, keys, value)
      this.__DO_NOT_USE_attribute = attribute
      this.stateChange(patches)
      if (UNSAFE_ATTR_REVERSIBLE) {
        this.warnOfRecordedAttribute(`path: ${keys.join(',')}`)
        this.record(patches, inversePatches)
      }
    } else this.refuse(path)
  }

  private changeState(path: readonly (string | number)[], value: unknown, isReversible: boolean) {
    const [state, patches, inversePatches] = replaceIn(this.__DO_NOT_USE_state, path, value)
    this.__DO_NOT_USE_state = state
    this.stateChange(patches)
    this.markStateChange(path.length === 1 ? String(path[0]) : path.join('.'))
    if (isReversible) this.record(patches, inversePatches)
  }

  /** The live state half, for callers that produce patches of their own. */
  get stateData(): Fields {
    return this.__DO_NOT_USE_state as Fields
  }

  get state(): Half {
    this._log.warn('要设置 state 请使用 set 方法')
    return cloneDeep(this.__DO_NOT_USE_state)
  }

  get attribute(): Half {
    this._log.warn('要设置 attribute 请使用 set 方法')
    return cloneDeep(this.__DO_NOT_USE_attribute)
  }

  /** Changes the state as if in place. The views and the history hear of it once. */
  edit(change: (state: Fields) => void) {
    this.insertStatePatch({ key: '', value: producePatches(this.stateData, change as (state: object) => void) })
  }

  /** Installs a change that the caller made of `stateData` with `producePatches`. Always recorded. */
  insertStatePatch({ key, value: [state, patches, inversePatches] }: { key: string; value: PatchedState<object> }) {
    if (patches.length === 0) return
    this.__DO_NOT_USE_state = state as Half
    this.stateChange(patches)
    this.record(patches, inversePatches, key)
  }

  stateChange(patches: Patch[]) {
    if (patches.length > 0) this._stateChange.fire({ patches })
  }

  /** Applies the patches of an undone or redone step. Records nothing. */
  applyPatches(patches: readonly Patch[]) {
    // The first key tells the half: the rest of the path may be what the patch is about to add.
    const isForAttribute = ({ path: [key] }: Patch) =>
      key !== undefined &&
      !Object.hasOwn(this.__DO_NOT_USE_state, key) &&
      Object.hasOwn(this.__DO_NOT_USE_attribute, key)
    const attributePatches = patches.filter(isForAttribute)
    const statePatches = patches.filter((patch) => !isForAttribute(patch))

    if (statePatches.length > 0) {
      this.__DO_NOT_USE_state = withPatches(this.__DO_NOT_USE_state, statePatches)
      this.stateChange([...patches])
    }
    if (attributePatches.length > 0)
      this.__DO_NOT_USE_attribute = withPatches(this.__DO_NOT_USE_attribute, attributePatches)
  }

  /** The record for the courseware file. Its key order is the order in the file. */
  toSaveInfo(): SaveRecord {
    const all = this.getData()
    const record: SaveRecord = {}
    for (const key of this.getFields(EFieldType.saveInfo)) record[key] = all[key]
    this.resetAliasToSaveInfo(all, record)
    return record
  }

  resetAliasToSaveInfo(all: Half, record: SaveRecord) {
    try {
      for (const field of this.getFields(EFieldType.alias))
        for (const [name, storedName] of Object.entries((all[field] ?? {}) as Record<string, string>)) {
          if (!record[name]) continue
          record[storedName] = record[name]
          delete record[name]
        }
    } catch (error) {
      this._log.error('Set Alias Error:', error)
    }
  }

  getData(): Record<string, any> {
    return { ...this.__DO_NOT_USE_state, ...this.__DO_NOT_USE_attribute }
  }

  /** What the clipboard takes. Types may give only the part that is chosen in them, and cut it out themselves. */
  getCopyData(_isCut = false): SaveRecord {
    return this.toSaveInfo()
  }

  /** The whole model, whatever is chosen in it. */
  getCloneData(): SaveRecord {
    return this.getCopyData()
  }

  toAtomPatches(patches: Patch[], inversePatches: Patch[], key = ''): AtomPatch {
    return { key, id: this.id, patches, inversePatches }
  }

  /** A declaration replaces those of the same name in the base classes, unless it only gives another default. */
  getFields(type: EFieldType): string[] {
    const names = new Set<string>()
    const declared = new Set<string>()
    for (const store of this.storeClasses()) {
      for (const name of this.getMetaFields(store, type)) if (!declared.has(name)) names.add(name)
      for (const half of halfNames) {
        const declaration = ownDeclaration(store, half)
        for (const name of Object.keys(declaration)) if (fieldTypeOf(declaration, name)) declared.add(name)
      }
    }
    return [...names]
  }

  getMetaFields(store: object, type: EFieldType): string[] {
    return halfNames.flatMap((half) => {
      const declaration = ownDeclaration(store, half)
      return Object.keys(declaration).filter((key) => fieldTypeOf(declaration, key) === type)
    })
  }

  /** The most derived default that isn't undefined wins. */
  getStaticFieldDefaultValue(half: HalfName): Half {
    const defaults: Half = {}
    for (const store of this.storeClasses())
      for (const [key, value] of Object.entries(ownDeclaration(store, half)))
        if (defaults[key] === undefined) defaults[key] = typeof value === 'function' ? value() : value
    return defaults
  }

  /** From the most derived class to the base. */
  private storeClasses(): object[] {
    const classes: object[] = []
    for (let store = this.constructor; store !== Function.prototype; store = Object.getPrototypeOf(store))
      classes.push(store)
    return classes
  }

  private record(patches: Patch[], inversePatches: Patch[], key?: string) {
    this._dataAction.recordAction(this.toAtomPatches(patches, inversePatches, key), () => this.getData())
  }

  private markStateChange(key: string) {
    const { id, _type } = this.__DO_NOT_USE_attribute
    perfIndicator.fpsStart((id as string | undefined) ?? this.id, _type as string, key)
  }

  private refuse(path: FieldPath) {
    this._log.error(`${path} is not in state field and attribute field.`)
  }

  private warnOfRecordedAttribute(what: string) {
    const stars = '*'.repeat(21)
    this._log.warn(
      `${stars} 你正在将一个不驱动渲染的属性记录到撤销栈 ${stars}\n` +
        `${stars} 请检查代码，除非你知道自己正在做什么 ${stars}\n` +
        `${stars} ${what} ${stars}`,
    )
  }
}

const halfNames: HalfName[] = ['StateField', 'AttributeField']

function ownDeclaration(store: object, half: HalfName): FieldDeclaration {
  return (Object.hasOwn(store, half) && (store as StoreClass)[half]) || {}
}

function replaceField(key: string, value: unknown): Patch {
  return { op: 'replace', path: [key], value }
}

function replaceFields(part: Half): Patch[] {
  return Object.entries(part).map(([key, value]) => replaceField(key, value))
}

/** Records and lists always count as changed: comparing their content would cost more than drawing again. */
function changesHalf(half: Half, part: Half): boolean {
  return Object.keys(part).some((key) => isRecord(part[key]) || part[key] !== half[key])
}

function replaceIn(half: Half, path: readonly (string | number)[], value: unknown): PatchedState<Half> {
  const oldValue = path.length === 1 ? half[path[0]] : valueAt(half, path)
  if (Object.is(oldValue, value)) return [half, [], []]
  const patches: Patch[] = [{ op: 'replace', path: [...path], value }]
  return [withPatches(half, patches), patches, [{ op: 'replace', path: [...path], value: oldValue }]]
}

function hasPath(half: Half, path: readonly (string | number)[]): boolean {
  let value: unknown = half
  return path.every((key) => {
    if (!isRecord(value) || !Object.hasOwn(value, key)) return false
    value = (value as Half)[key]
    return true
  })
}

function isNested(path: string) {
  return path.includes('.') || path.includes('[')
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null
}

function shallowCopy(value: unknown): unknown {
  if (Array.isArray(value)) return value.slice()
  if (!isRecord(value)) return value
  const prototype = Object.getPrototypeOf(value)
  const isPlain = prototype === null || Object.getPrototypeOf(prototype) === null
  return isPlain ? { ...value } : value
}
