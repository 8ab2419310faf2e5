/*
 * Exercises `ModelData` on a base store and one derived from it, whose declarations overlap across
 * the halves. Before each test the container is reset and gets doubles for the history and the
 * log; a store looks these up when it is constructed, so each test builds its own. The tests
 * compare the data with up to three traces: patches announced to listeners, patches handed over
 * for undo, and logged messages. Undo and redo are played by hand from the recorded patches.
 */
import { beforeEach, expect, test } from 'vitest'
import { orvuDepsContainer, resetContainer } from '../kernel/di/container'
import { IDataAction } from '../kernel/ids/IDataAction'
import { ILogService } from '../kernel/ids/ILogService'
import { EFieldType, fieldType, freshDefault } from './fieldType'
import { ModelData } from './ModelData'
import { producePatches, type AtomPatch, type Patch } from './patches'

class BaseState {
  @fieldType(EFieldType.saveInfo) static x: number
  @fieldType(EFieldType.saveInfo) static rotation = 0
  @fieldType(EFieldType.session) static isShown = true
  @fieldType(EFieldType.saveInfo) static both = 'state'
}
class BaseAttributes {
  @fieldType(EFieldType.saveInfo) static id: string
  @fieldType(EFieldType.saveInfo) static _type: string
  @fieldType(EFieldType.session) static canGrow = true
  /**
   * A function as default is called for each store, which keeps two stores from sharing one list.
   */
  static marks: string[] = freshDefault(() => [])
}
class BaseStore extends ModelData {
  static StateField: object = BaseState
  static AttributeField: object = BaseAttributes
}

class TopicState {
  @fieldType(EFieldType.saveInfo) static _name: string
  @fieldType(EFieldType.alias) static alias = { _name: 'name' }
  @fieldType(EFieldType.saveInfo) static style: object | undefined
  /**
   * The base has `canGrow` among its attributes, so a topic holds two values: `get` reads the
   * state first and returns false, while `getData` spreads the attributes last and returns true.
   */
  @fieldType(EFieldType.session) static canGrow = false
  /**
   * Without a field type this only gives another default; the type and the place in the saved
   * record stay those of the base.
   */
  static rotation = 90
}
class TopicAttributes {
  @fieldType(EFieldType.saveInfo) static both = 'attribute'
}
class TopicStore extends BaseStore {
  static StateField: object = TopicState
  static AttributeField: object = TopicAttributes
}

let recorded: AtomPatch[]
let logged: string[]

beforeEach(() => {
  recorded = []
  logged = []
  resetContainer()
  // `set` reports to the history even when the value stays the same, with empty patch lists; those
  // are not kept here.
  const dataAction = { recordAction: (patch: AtomPatch) => patch.patches.length > 0 && recorded.push(patch) }
  const log = (...parts: unknown[]) => logged.push(parts.join(' '))
  orvuDepsContainer.bind(IDataAction).toConstantValue(dataAction as unknown as IDataAction)
  orvuDepsContainer.bind(ILogService).toConstantValue({ warn: log, error: log } as unknown as ILogService)
})

function watched(store: ModelData) {
  const changes: Patch[][] = []
  store.onStateChange(({ patches }) => changes.push(patches))
  return changes
}

test('a store holds the defaults of all its classes, the most derived one first, and drops unknown data', () => {
  const store = new TopicStore({ x: 5, rotation: undefined, foreign: 1 })
  expect(store.getData()).toMatchObject({ x: 5, rotation: 90, both: 'attribute', canGrow: true })
  expect(store.get('canGrow')).toBe(false)
  expect(store.getData()).not.toHaveProperty('foreign')
  expect(store.getIn('marks')).not.toBe(new TopicStore({}).getIn('marks'))
})

test('the saved record has its fields in the order of the file, under their stored names', () => {
  const store = new TopicStore({ _name: 'Fractions', id: 'a' })
  // `both` comes early because the derived class declares it too, and `name` last because the
  // alias step adds it after the other fields and deletes `_name`.
  expect(Object.keys(store.toSaveInfo())).toEqual(['style', 'both', 'rotation', 'x', 'id', '_type', 'name'])
  expect(store.toSaveInfo().name).toBe('Fractions')
  // The alias step passes over falsy values, so an empty name stays under `_name`.
  store.set('_name', '')
  expect(store.toSaveInfo()).toMatchObject({ _name: '' })
})

test('state changes are announced and recorded, attribute changes only on request', () => {
  const store = new BaseStore({ x: 1 })
  store.setId('model')
  const changes = watched(store)

  store.set('x', 1)
  store.set('id', 'b')
  store.set('unknown', 1)
  expect([changes, recorded]).toEqual([[], []])
  expect(logged).toEqual(['unknown is not in state field and attribute field.'])

  store.set('x', 2)
  const patches = [{ op: 'replace', path: ['x'], value: 2 }]
  expect(changes).toEqual([patches])
  expect(recorded).toEqual([
    { key: '', id: 'model', patches, inversePatches: [{ op: 'replace', path: ['x'], value: 1 }] },
  ])

  // These two calls leave opposite traces: the first is announced but not recorded, the second
  // recorded but not announced. So both lists grow from one entry to two.
  store.set('x', 3, { UNSAFE_STATE_REVERSIBLE: false })
  store.set('id', 'c', { UNSAFE_ATTR_REVERSIBLE: true })
  expect(changes).toHaveLength(2)
  expect(recorded).toHaveLength(2)
})

test('a nested change copies only what lies on its path', () => {
  const style = { line: { width: 1 }, fill: { color: 'red' } }
  const store = new TopicStore({ style })
  store.setIn('style.line.width', 2)
  expect(store.getIn('style')).toEqual({ line: { width: 2 }, fill: { color: 'red' } })
  expect(store.getIn(['style', 'fill'])).toBe(style.fill)
  expect(style.line.width).toBe(1)
})

/**
 * The merge with attributes makes two records, one for each half; `canGrow` is in both halves and
 * counts as state.
 */
const changes: Record<string, (store: ModelData) => void> = {
  'a field': (store) => store.set('x', 9),
  'a merge of several fields': (store) => store.merge({ x: 9, rotation: 45, foreign: 1 }),
  'a merge that records attributes too': (store) =>
    store.merge({ x: 9, canGrow: false, id: 'new' }, { UNSAFE_ATTR_REVERSIBLE: true }),
  'a new list entry': (store) => {
    const value = producePatches(store.stateData as { style: { stops: number[] } }, (draft) =>
      draft.style.stops.push(4),
    )
    store.insertStatePatch({ key: 'addStop', value })
  },
  'removed list entries': (store) => {
    const value = producePatches(store.stateData as { style: { stops: number[] } }, (draft) =>
      draft.style.stops.splice(0, 2),
    )
    store.insertStatePatch({ key: 'removeStops', value })
  },
  'a new key of a record': (store) => {
    const value = producePatches(store.stateData as { style: Record<string, number> }, (draft) => {
      // Redo meets a style without `opacity`, so `applyPatches` has to find the half by the first
      // key, `style`, alone.
      draft.style.opacity = 0.5
    })
    store.insertStatePatch({ key: 'opacity', value })
  },
}

for (const [name, change] of Object.entries(changes))
  test(`undo and redo bring back ${name}`, () => {
    const store = new TopicStore({ x: 1, id: 'old', style: { stops: [1, 2, 3] } })
    // `getData` copies only the top level, so this snapshot holds only as long as nested values
    // are replaced and not changed in place.
    const before = store.getData()
    change(store)
    const after = store.getData()
    // A change without effect would let the comparisons below pass for nothing.
    expect(after).not.toEqual(before)

    // The last record is undone first. `applyPatches` records nothing, so the list stays the same
    // for the redo.
    for (const patch of recorded.toReversed()) store.applyPatches(patch.inversePatches)
    expect(store.getData()).toEqual(before)
    for (const patch of recorded) store.applyPatches(patch.patches)
    expect(store.getData()).toEqual(after)
  })

test('undoing a merge leaves what was changed since without a step', () => {
  const store = new BaseStore({ x: 1, rotation: 0 })
  store.merge({ x: 9 })
  store.set('rotation', 30, { UNSAFE_STATE_REVERSIBLE: false })
  // The inverse patch names `x` alone, which goes from 9 back to 1. A patch for the whole half
  // would also have put `rotation` back from 30 to 0.
  store.applyPatches(recorded[0].inversePatches)
  expect(store.getSome(['x', 'rotation'])).toEqual({ x: 1, rotation: 30 })
})

test('a merge takes back defaults only when asked to', () => {
  const store = new BaseStore({ rotation: 30 })
  // Without `useDefaultValue` the undefined is stored as it is; `update` turns the option on and
  // gets the declared 0.
  store.merge({ rotation: undefined })
  expect(store.get('rotation')).toBeUndefined()
  store.update({ rotation: undefined })
  expect(store.get('rotation')).toBe(0)
})
