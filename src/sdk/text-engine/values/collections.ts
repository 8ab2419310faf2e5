/**
 * The engine's sequences: `List`, `Stack` and `Dictionary` over shared query operations. They live in one module
 * because each makes the others.
 *
 * Two elements are the same when `===` says so. Only `Dictionary.containsValue` asks an object's `Equals`. A lookup
 * that finds nothing gives null, unless its description says that it fails.
 */
export type EqualityComparer<T> = (first: T, second: T) => boolean
/**
 * Below 0 puts the first element in front, above 0 the second, and 0 is a tie.
 */
export type Comparer<T> = (first: T, second: T) => number
/**
 * Keys become the names of an object's properties, so 1 and '1' would reach the same entry.
 */
export type DictionaryKey = string | number
export interface KeyValuePair<Key, Value> {
  key: Key
  value: Value
}

type Predicate<T> = (element: T) => boolean

export function strictEqualityComparer<T>(): EqualityComparer<T> {
  return (first, second) => first === second
}

/**
 * A given `keyComparer` decides alone and `ascending` is then ignored. Otherwise `sign` flips the
 * order: descending, the keys 1 and 2 compare as 1, which puts the 2 first.
 */
function createComparer<T, Key>(
  keySelector: (element: T) => Key,
  ascending: boolean,
  keyComparer?: Comparer<Key>,
): Comparer<T> {
  if (keyComparer) return (first, second) => keyComparer(keySelector(first), keySelector(second))
  const sign = ascending ? 1 : -1
  return (first, second) => {
    const a = keySelector(first)
    const b = keySelector(second)
    return a < b ? -sign : a > b ? sign : 0
  }
}

/** The query operations, all resting on the iterator. Nothing is computed until a query is consumed. */
export abstract class EnumerableCollection<T> implements Iterable<T> {
  /**
   * Has to start a new pass on each call, because some operations walk the elements more than
   * once: `average` counts first and then sums.
   */
  abstract [Symbol.iterator](): Iterator<T>

  /**
   * Opens this collection anew for each pass, so later changes to it show up in the query.
   */
  asEnumerable(): Enumerable<T> {
    return new Enumerable(() => this[Symbol.iterator]())
  }

  toArray(): T[] {
    return [...this]
  }

  toList(): List<T> {
    return new List(this.toArray())
  }

  /**
   * Two elements with the same key make this throw, as `Dictionary.fromArray` doesn't overwrite.
   */
  toDictionary<Key extends DictionaryKey, Value>(key: (element: T) => Key, value: (element: T) => Value) {
    return Dictionary.fromArray(this.toArray(), key, value)
  }

  forEach(action: (element: T, index: number) => void) {
    let index = 0
    for (const element of this) action(element, index++)
  }

  /**
   * Stops at the first hit. Without a predicate it asks whether there are elements at all.
   */
  any(predicate?: Predicate<T>): boolean {
    for (const element of this) if (!predicate || predicate(element)) return true
    return false
  }

  /**
   * True for an empty sequence, since no element fails the predicate.
   */
  all(predicate: Predicate<T>): boolean {
    return !this.any((element) => !predicate(element))
  }

  contains(value: T): boolean {
    return this.any((element) => element === value)
  }

  count(predicate?: Predicate<T>): number {
    let count = 0
    for (const element of this) if (!predicate || predicate(element)) count++
    return count
  }

  first(predicate?: Predicate<T>): T {
    return orFail(this.firstOrDefault(predicate))
  }

  firstOrDefault(predicate?: Predicate<T>): T | null {
    for (const element of this) if (!predicate || predicate(element)) return element
    return null
  }

  last(predicate?: Predicate<T>): T {
    return orFail(this.lastOrDefault(predicate))
  }

  lastOrDefault(predicate?: Predicate<T>): T | null {
    let last: T | null = null
    for (const element of this) if (!predicate || predicate(element)) last = element
    return last
  }

  single(predicate?: Predicate<T>): T {
    return orFail(this.singleOrDefault(predicate))
  }

  singleOrDefault(predicate?: Predicate<T>): T | null {
    // Two elements are enough to see that there is more than one, so the rest of the source isn't
    // read.
    const [only = null, ...more] = this.asEnumerable()
      .where(predicate ?? (() => true))
      .take(2)
    if (more.length) throw new Error('Sequence contains more than 1 element')
    return only
  }

  /**
   * A null element counts as out of bounds here, because the lookup below gives null for both.
   */
  elementAt(index: number): T {
    const element = this.elementAtOrDefault(index)
    if (element === null) throw new Error('Out of bounds')
    return element
  }

  elementAtOrDefault(index: number): T | null {
    if (index < 0) throw new Error('Negative index is forbiden')
    return this.skip(index).firstOrDefault()
  }

  where(predicate: Predicate<T>): Enumerable<T> {
    return this.derive(function* (elements) {
      for (const element of elements) if (predicate(element)) yield element
    })
  }

  select<Result>(selector: (element: T) => Result): Enumerable<Result> {
    return this.derive(function* (elements) {
      for (const element of elements) yield selector(element)
    })
  }

  selectMany<Result>(selector: (element: T) => Iterable<Result>): Enumerable<Result> {
    return this.derive(function* (elements) {
      for (const element of elements) yield* selector(element)
    })
  }

  skip(count: number): Enumerable<T> {
    return this.range(count, Infinity)
  }

  take(count: number): Enumerable<T> {
    return this.range(0, count)
  }

  /**
   * Once an element fails the predicate, the predicate isn't asked again: skipping values below 3
   * in 1, 3, 2 leaves 3, 2.
   */
  skipWhile(predicate: Predicate<T>): Enumerable<T> {
    return this.derive(function* (elements) {
      let isSkipping = true
      for (const element of elements) {
        isSkipping &&= predicate(element)
        if (!isSkipping) yield element
      }
    })
  }

  /**
   * Ends at the first failure, even if later elements would pass: taking values below 3 from 1, 3,
   * 2 gives 1.
   */
  takeWhile(predicate: Predicate<T>): Enumerable<T> {
    return this.derive(function* (elements) {
      for (const element of elements) {
        if (!predicate(element)) return
        yield element
      }
    })
  }

  concat(...others: Iterable<T>[]): Enumerable<T> {
    return this.derive(function* (elements) {
      yield* elements
      for (const other of others) yield* other
    })
  }

  /**
   * Of the elements with equal keys the first is kept, in its original place. Object keys are
   * equal only when they are the same object.
   */
  distinct(keySelector: (element: T) => unknown = (element) => element): Enumerable<T> {
    return this.derive(function* (elements) {
      const seen = new Set<unknown>()
      for (const element of elements) {
        const key = keySelector(element)
        if (seen.has(key)) continue
        seen.add(key)
        yield element
      }
    })
  }

  union(other: Iterable<T>): Enumerable<T> {
    return this.concat(other).distinct()
  }

  /**
   * Repeated elements that aren't excluded stay repeated. The set is built when the query is
   * consumed, so it reflects `other` at that time.
   */
  except(other: Iterable<T>): Enumerable<T> {
    return this.derive(function* (elements) {
      const excluded = new Set(other)
      for (const element of elements) if (!excluded.has(element)) yield element
    })
  }

  /**
   * As long as the shorter side: three elements against two give two results.
   */
  zip<Other, Result>(other: Iterable<Other>, selector: (element: T, other: Other) => Result): Enumerable<Result> {
    return this.derive(function* (elements) {
      const others = other[Symbol.iterator]()
      for (const element of elements) {
        const next = others.next()
        if (next.done) return
        yield selector(element, next.value)
      }
    })
  }

  defaultIfEmpty(value: T): Enumerable<T> {
    return this.derive(function* (elements) {
      let isEmpty = true
      for (const element of elements) {
        isEmpty = false
        yield element
      }
      if (isEmpty) yield value
    })
  }

  reverse(): Enumerable<T> {
    // Copied first, because reversing an array works in place and would otherwise turn the source
    // around.
    return this.derive((elements) => [...elements].reverse())
  }

  orderBy<Key>(keySelector: (element: T) => Key, keyComparer?: Comparer<Key>): OrderedEnumerable<T> {
    return new OrderedEnumerable(this, createComparer(keySelector, true, keyComparer))
  }

  orderByDescending<Key>(keySelector: (element: T) => Key): OrderedEnumerable<T> {
    return new OrderedEnumerable(this, createComparer(keySelector, false))
  }

  /**
   * Reads the whole source before it gives the first group. Values keep their source order within
   * a group, while the groups come in the key order of `Dictionary`.
   */
  groupBy<Key extends DictionaryKey, Value = T>(
    keySelector: (element: T) => Key,
    valueSelector: (element: T) => Value = (element) => element as unknown as Value,
  ): Enumerable<KeyValuePair<Key, List<Value>>> {
    return this.derive((elements) => {
      const groups = new Dictionary<Key, List<Value>>()
      for (const element of elements) {
        const key = keySelector(element)
        if (!groups.containsKey(key)) groups.set(key, new List())
        groups.get(key).push(valueSelector(element))
      }
      return groups
    })
  }

  /** Without a seed, the first element begins the fold. */
  aggregate<Result = T>(fold: (result: Result, element: T) => Result, seed?: Result): Result | null {
    // Undefined marks a fold that hasn't begun, so null can serve as a seed. Adding 2, 3 and 4
    // without a seed goes 2, 5, 9. No elements and no seed give null.
    let result = seed
    for (const element of this) result = result === undefined ? (element as unknown as Result) : fold(result, element)
    return result ?? null
  }

  sum(selector: (element: T) => number): number {
    let sum = 0
    for (const element of this) sum += selector(element)
    return sum
  }

  /**
   * Fails on an empty sequence instead of dividing by zero. The elements are walked twice.
   */
  average(selector: (element: T) => number): number {
    const count = this.count()
    if (!count) throw new Error('Sequence contains no elements')
    return this.sum(selector) / count
  }

  /**
   * Gives the smallest selected value, not the element it came from, and null for an empty
   * sequence.
   */
  min(): T | null
  min<Value>(selector: (element: T) => Value): Value | null
  min(selector: (element: T) => unknown = (element) => element): unknown {
    return this.select(selector as (element: T) => number).aggregate<number>((min, value) =>
      value < min ? value : min,
    )
  }

  max(): T | null
  max<Value>(selector: (element: T) => Value): Value | null
  max(selector: (element: T) => unknown = (element) => element): unknown {
    return this.select(selector as (element: T) => number).aggregate<number>((max, value) =>
      value > max ? value : max,
    )
  }

  /**
   * The order counts. Both sides are read in full first, so neither may be endless.
   */
  sequenceEqual(other: Iterable<T>, comparer: EqualityComparer<T> = strictEqualityComparer()): boolean {
    const others = [...other]
    const elements = this.toArray()
    return elements.length === others.length && elements.every((element, index) => comparer(element, others[index]))
  }

  private range(start: number, count: number): Enumerable<T> {
    // Checked outside the generator, so a wrong count fails where the query is made, not where it
    // is consumed.
    if (start < 0 || count < 0) throw new Error('Incorrect parameters')
    return this.derive(function* (elements) {
      // The limit below is checked after an element went out, so without this line a count of 0
      // would let one through.
      if (!count) return
      let index = 0
      for (const element of elements) {
        if (index >= start) yield element
        // Ends without asking the source for an element past the range. With start 1 and count 2,
        // it gives the indexes 1 and 2 and stops when the index reaches 3.
        if (++index >= start + count) return
      }
    })
  }

  /**
   * Runs `build` again for every pass, so selectors and predicates are called anew each time. Use
   * `toArray` or `toList` to keep a result.
   */
  private derive<Result>(build: (elements: Iterable<T>) => Iterable<Result>): Enumerable<Result> {
    return new Enumerable(() => build(this)[Symbol.iterator]())
  }
}

/**
 * Null stands for "nothing found", so a sequence whose first element is null fails in `first` just
 * as an empty one does.
 */
function orFail<T>(element: T | null): T {
  if (element === null) throw new Error('Sequence contains no elements')
  return element
}

/** A query over some source. It also serves as a cursor: `reset`, `next`, `value`. */
export class Enumerable<T> extends EnumerableCollection<T> {
  private cursor?: Iterator<T>
  private current?: IteratorResult<T>
  /**
   * Shared by iteration and cursor, but each opens its own iterator, so a loop over the query
   * doesn't move the cursor.
   */
  private readonly open: () => Iterator<T>

  constructor(open: () => Iterator<T>) {
    super()
    this.open = open
  }

  /**
   * A source that can be walked only once, such as a running generator, gives a query that can be
   * consumed only once.
   */
  static fromSource<T>(source: Iterable<T>): Enumerable<T> {
    return new Enumerable(() => source[Symbol.iterator]())
  }

  static empty<T>(): Enumerable<T> {
    return Enumerable.fromSource<T>([])
  }

  /**
   * Counts down when not ascending: start 5 and count 3 give 5, 4, 3. The numbers are all built at
   * once.
   */
  static range(start: number, count: number, ascending = true): Enumerable<number> {
    if (count < 0) throw new Error('Count must be >= 0')
    const step = ascending ? 1 : -1
    return Enumerable.fromSource(Array.from({ length: count }, (_, index) => start + index * step))
  }

  static repeat<T>(value: T, count: number): Enumerable<T> {
    if (count < 0) throw new Error('Count must me >= 0')
    return Enumerable.fromSource(Array.from<T>({ length: count }).fill(value))
  }

  [Symbol.iterator]() {
    return this.open()
  }

  /**
   * The same query with a cursor of its own, which hasn't started yet.
   */
  copy(): Enumerable<T> {
    return new Enumerable(this.open)
  }

  reset() {
    this.cursor = undefined
    this.current = undefined
  }

  /**
   * Moves first and then reports, so it has to be called before the first `value`. After the end
   * it stays false until `reset`.
   */
  next(): boolean {
    this.cursor ??= this.open()
    this.current = this.cursor.next()
    return !this.current.done
  }

  value(): T {
    // Covers both sides of the walk: before the first `next` and after the last element.
    if (!this.current || this.current.done) throw new Error('Out of bounds')
    return this.current.value
  }
}

export class ArrayEnumerable<T> extends Enumerable<T> {
  constructor(source: readonly T[]) {
    super(() => source[Symbol.iterator]())
  }
}

export { ArrayEnumerable as ArrayIterator }

export class OrderedEnumerable<T> extends Enumerable<T> {
  private readonly refine: (comparer: Comparer<T>) => OrderedEnumerable<T>

  constructor(source: Iterable<T>, comparer: Comparer<T>) {
    // Sorts a copy on each pass, so the source keeps its order. Ties keep the order of the source.
    super(() => [...source].sort(comparer)[Symbol.iterator]())
    // Builds a new query over the original source, not over the sorted result. A 0 from the
    // earlier comparer is falsy, so only ties reach the next one.
    this.refine = (next) =>
      new OrderedEnumerable(source, (first, second) => comparer(first, second) || next(first, second))
  }

  /** A further key, which decides where the earlier ones tie. */
  thenBy<Key>(keySelector: (element: T) => Key, keyComparer?: Comparer<Key>): OrderedEnumerable<T> {
    return this.refine(createComparer(keySelector, true, keyComparer))
  }

  thenByDescending<Key>(keySelector: (element: T) => Key): OrderedEnumerable<T> {
    return this.refine(createComparer(keySelector, false))
  }
}

/** An array copies another one many times faster than it reads an iterator. */
const copyToArray = <T>(elements: Iterable<T>): T[] =>
  elements instanceof ArrayQueryable ? elements.toArray() : [...elements]

/** The browser takes so many arguments in one call without trouble. */
const maxArguments = 1000

/** In one go where it can be: an array grows many times faster that way than element by element. */
function append<T>(target: T[], elements: readonly T[]) {
  // 2500 elements go in as 1000, 1000 and 500. `elements` must not be `target` itself: from 1000
  // elements on, it would grow as fast as `start` moves and the loop wouldn't end.
  for (let start = 0; start < elements.length; start += maxArguments) {
    target.push(...elements.slice(start, start + maxArguments))
  }
}

/** Elements in one array, which answers the common questions without an iterator. */
export abstract class ArrayQueryable<T> extends EnumerableCollection<T> {
  /**
   * An array of its own, never the one passed in. The methods below change it in place, so what
   * `asArray` gave out stays current.
   */
  protected source: T[]

  constructor(elements: Iterable<T> = []) {
    super()
    this.source = copyToArray(elements)
  }

  [Symbol.iterator](): Iterator<T> {
    return this.source[Symbol.iterator]()
  }

  /**
   * A copy, which the caller may change freely.
   */
  override toArray(): T[] {
    return this.source.slice()
  }

  /** The array itself, for reading in hot loops. */
  asArray(): T[] {
    return this.source
  }

  override forEach(action: (element: T, index: number) => void) {
    // The length is fixed at the start, so elements that the action appends aren't visited.
    const { length } = this.source
    for (let index = 0; index < length; index++) action(this.source[index], index)
  }

  override any(predicate?: Predicate<T>): boolean {
    return predicate ? this.source.some((element) => predicate(element)) : this.source.length > 0
  }

  override contains(value: T): boolean {
    return this.source.includes(value)
  }

  override count(predicate?: Predicate<T>): number {
    return predicate ? super.count(predicate) : this.source.length
  }

  /**
   * Searches from the end and stops at the first hit, where the inherited version walks
   * everything.
   */
  override lastOrDefault(predicate?: Predicate<T>): T | null {
    for (let index = this.source.length - 1; index >= 0; index--) {
      if (!predicate || predicate(this.source[index])) return this.source[index]
    }
    return null
  }

  override elementAtOrDefault(index: number): T | null {
    if (index < 0) throw new Error('Negative index is forbiden')
    return this.source[index] ?? null
  }

  clear() {
    // Empties the same array, so a reader that got it from `asArray` sees it empty too.
    this.source.length = 0
  }
}

export class List<T> extends ArrayQueryable<T> {
  get Count(): number {
    return this.source.length
  }

  /**
   * Any index without an element gives null, negative ones included; `elementAt` throws instead.
   */
  get(index: number): T | null {
    return this.source[index] ?? null
  }

  /** Setting the place after the last element appends; one further on leaves empty places between. */
  set(index: number, value: T) {
    if (index < 0) throw new Error('Out of bounds')
    this.source[index] = value
  }

  push(value: T): number {
    return this.source.push(value)
  }

  pushRange(elements: Iterable<T>): number {
    // A list may be pushed into itself, so what goes in is fixed first.
    append(this.source, copyToArray(elements))
    return this.source.length
  }

  pushFront(value: T): number {
    return this.source.unshift(value)
  }

  pop(): T | null {
    return this.source.pop() ?? null
  }

  popFront(): T | null {
    return this.source.shift() ?? null
  }

  insert(index: number, value: T) {
    this.InsertRange(index, [value])
  }

  removeAt(index: number): T {
    // Needed because `splice` would read -1 as the last element and ignore an index past the end.
    if (index < 0 || index >= this.source.length) throw new Error('Out of bounds')
    return this.source.splice(index, 1)[0]
  }

  /** Removes every element that is the same as the value. */
  remove(value: T) {
    const kept = this.source.filter((element) => element !== value)
    // Nothing matched, so the array is left as it is.
    if (kept.length === this.source.length) return
    this.source.length = 0
    this.pushRange(kept)
  }

  indexOf(value: T): number {
    return this.source.indexOf(value)
  }

  /** A range that reaches past the end is cut there; a negative index counts back from the end. */
  RemoveRange(index: number, count: number) {
    this.source.splice(index, count)
  }

  /**
   * An index equal to the length appends. The elements are copied before anything moves, so a list
   * can be inserted into itself.
   */
  InsertRange(index: number, elements: Iterable<T>) {
    if (index < 0 || index > this.source.length) throw new Error('Out of bounds')
    const inserted = copyToArray(elements)
    // A key stroke in a long text moves the memory behind it as one.
    if (inserted.length < maxArguments) {
      this.source.splice(index, 0, ...inserted)
      return
    }
    // Cuts off the tail, then appends the new elements and the tail in portions, so no call gets
    // too many arguments. Inserting at 10 in a list of 100 sets 90 elements aside.
    const behind = this.source.splice(index)
    append(this.source, inserted)
    append(this.source, behind)
  }

  /** `index` and `index + count` each count back from the end when negative. */
  GetRange(index: number, count: number): List<T> {
    const range = new List<T>()
    // Index 2 and count 3 take the elements 2, 3 and 4. The range has its own array, but shares
    // the elements.
    range.source = this.source.slice(index, index + count)
    return range
  }

  copy(): List<T> {
    return new List(this.source)
  }

  /**
   * The very same list, not a copy: later changes show through it.
   */
  asReadOnly(): List<T> {
    return this
  }
}

/** Queries see the bottom element first. */
export class Stack<T> extends ArrayQueryable<T> {
  push(value: T): number {
    return this.source.push(value)
  }

  pop(): T | null {
    return this.source.pop() ?? null
  }

  peek(): T | null {
    return this.source.at(-1) ?? null
  }

  /**
   * Keeps the order from bottom to top, so the copy pops the same elements in the same order.
   */
  copy(): Stack<T> {
    return new Stack(this.source)
  }
}

/**
 * Lists the keys that are whole numbers first, in ascending order, then the others in the order in which they were
 * stored: the order of an object's own keys.
 */
export class Dictionary<Key extends DictionaryKey, Value> extends EnumerableCollection<KeyValuePair<Key, Value>> {
  /**
   * Without a prototype, so that names such as 'toString' aren't found as keys by the `in` check.
   */
  private entries: Record<DictionaryKey, Value> = Object.create(null)
  /**
   * Kept in step by `setOrUpdate`, `remove` and `clear`, so counting doesn't have to list the
   * keys.
   */
  private size = 0
  /**
   * Set by the first key stored and kept after that, even through `clear`. The keys of one
   * dictionary must therefore be all numbers or all strings.
   */
  private hasNumberKeys?: boolean

  constructor(pairs: Iterable<KeyValuePair<Key, Value>> = []) {
    super()
    // Goes through `set`, so a repeated key in the pairs throws.
    for (const { key, value } of pairs) this.set(key, value)
  }

  static fromArray<T, Key extends DictionaryKey, Value>(
    elements: Iterable<T>,
    keySelector: (element: T) => Key,
    valueSelector: (element: T) => Value,
  ) {
    const dictionary = new Dictionary<Key, Value>()
    for (const element of elements) dictionary.set(keySelector(element), valueSelector(element))
    return dictionary
  }

  /**
   * The keys stay strings, even those that look like numbers.
   */
  static fromJsObject<Value>(record: Record<string, Value>) {
    return Dictionary.fromArray(
      Object.entries(record),
      ([key]) => key,
      ([, value]) => value,
    )
  }

  [Symbol.iterator]() {
    // A snapshot, so the dictionary may change while it is walked.
    return this.toArray()[Symbol.iterator]()
  }

  override toArray(): KeyValuePair<Key, Value>[] {
    return this.readKeys().map((key) => ({ key, value: this.entries[key] }))
  }

  override any(predicate?: Predicate<KeyValuePair<Key, Value>>): boolean {
    return predicate ? super.any(predicate) : this.size > 0
  }

  override count(predicate?: Predicate<KeyValuePair<Key, Value>>): number {
    return predicate ? super.count(predicate) : this.size
  }

  /**
   * For new keys only; `setOrUpdate` is the one that replaces a value.
   */
  set(key: Key, value: Value) {
    if (this.containsKey(key)) throw new Error(`Key already exists: ${key}`)
    this.setOrUpdate(key, value)
  }

  setOrUpdate(key: Key, value: Value) {
    this.hasNumberKeys ??= typeof key === 'number'
    // Has to come before the write, after which the key would always be found.
    if (!this.containsKey(key)) this.size++
    this.entries[key] = value
  }

  /**
   * Fails for a missing key, so a null or undefined result is a value that was really stored.
   */
  get(key: Key): Value {
    if (!this.containsKey(key)) throw new Error(`Key doesn't exist: ${key}`)
    return this.entries[key]
  }

  containsKey(key: Key): boolean {
    return key in this.entries
  }

  containsValue(value: Value): boolean {
    return this.readKeys().some((key) => {
      const stored = this.entries[key] as Value & { Equals?: (other: Value) => boolean }
      // The stored value is the one that is asked, with the searched value as its argument.
      return stored === value || !!stored?.Equals?.(value)
    })
  }

  remove(key: Key) {
    // Without this check, removing a missing key would still lower `size`.
    if (!this.containsKey(key)) return
    delete this.entries[key]
    this.size--
  }

  clear() {
    this.entries = Object.create(null)
    this.size = 0
  }

  getKeys(): List<Key> {
    return new List(this.readKeys())
  }

  getValues(): List<Value> {
    return new List(this.readKeys().map((key) => this.entries[key]))
  }

  /**
   * The entries are independent of this dictionary, but the values themselves are shared.
   */
  copy(): Dictionary<Key, Value> {
    return new Dictionary(this)
  }

  asReadOnly(): Dictionary<Key, Value> {
    return this
  }

  private readKeys(): Key[] {
    const keys = Object.keys(this.entries)
    // An object gives its keys back as strings, so number keys are converted again: after storing
    // 10 and then 2, the result is 2, 10.
    return (this.hasNumberKeys ? keys.map(Number) : keys) as Key[]
  }
}
