import { boundToPage } from './boundToPage'
import { sandboxGlobalWhitelist } from './sandboxGlobalWhitelist'

type Names = Record<PropertyKey, unknown>

/** Written on the page too, since code outside of the sandbox looks for them there. */
const writeThroughNames = new Set<PropertyKey>(['webpackChunkorvu_component_flash', '__cjsWrapper'])

const itself = new Set<PropertyKey>(['window', 'self', 'globalThis'])
const frames = new Set<PropertyKey>(['top', 'parent'])

const unscopables = Object.fromEntries(sandboxGlobalWhitelist.map((name) => [name, true]))

let activeSandboxes = 0
/** What the page had under those names before a sandbox wrote them. */
const pageDescriptors = new Map<PropertyKey, PropertyDescriptor | undefined>()

/**
 * A global object of its own for code that comes from outside: it reads what the page has, and what it writes stays
 * inside. It keeps names apart; it's no wall against code that means harm.
 */
export class ProxySandbox {
  readonly type = 'Proxy'
  readonly proxy: object
  private sandboxRunning = false
  private fakeGlobal: Names = {}
  private namesWithGetter = new Set<PropertyKey>()
  private descriptorsFromPage = new Set<PropertyKey>()

  constructor(
    readonly name: string,
    private context: Record<string, unknown> = {},
    private globalContext = globalThis as unknown as Names,
  ) {
    this.copyFixedProperties()
    this.proxy = this.createProxy()
    this.active()
  }

  active() {
    if (!this.sandboxRunning) activeSandboxes++
    this.sandboxRunning = true
  }

  inactive() {
    if (this.sandboxRunning && --activeSandboxes === 0) this.restorePage()
    this.sandboxRunning = false
  }

  /** Runs a script as the body of a function and gives what it returns. A page's policy has to allow that ("unsafe-eval"). */
  run(script: string): unknown {
    // oxlint-disable-next-line typescript/no-implied-eval, eslint/no-new-func
    const body = new Function('globalObj', `with(globalObj) {${script}\n}`)
    return body.call(this.proxy, this.proxy) as unknown
  }

  /** A proxy must show what can't be changed as it is, so those properties have to be on its target. */
  private copyFixedProperties() {
    for (const key of Reflect.ownKeys(this.globalContext)) {
      const descriptor = Reflect.getOwnPropertyDescriptor(this.globalContext, key)!
      if (descriptor.configurable) continue
      const hasGetter = Boolean(descriptor.get)
      if (itself.has(key) || frames.has(key)) {
        descriptor.configurable = true
        if (!hasGetter) descriptor.writable = true
      }
      if (hasGetter) this.namesWithGetter.add(key)
      Object.defineProperty(this.fakeGlobal, key, descriptor)
    }
  }

  private restorePage() {
    for (const [key, descriptor] of pageDescriptors)
      if (descriptor) Object.defineProperty(this.globalContext, key, descriptor)
      else delete this.globalContext[key]
    pageDescriptors.clear()
  }

  private read(key: PropertyKey): unknown {
    const { globalContext, fakeGlobal } = this
    if (key === Symbol.unscopables) return unscopables
    const given = typeof key === 'string' && Object.hasOwn(this.context, key) ? this.context[key] : undefined
    if (given !== undefined) return given
    if (itself.has(key)) return this.proxy
    if (frames.has(key)) return globalContext.parent === globalContext ? this.proxy : globalContext[key]
    if (key === 'hasOwnProperty')
      return (name: PropertyKey) => Object.hasOwn(fakeGlobal, name) || Object.hasOwn(globalContext, name)
    if (key === 'document' || key === 'eval') return globalContext[key]

    if (!this.namesWithGetter.has(key) && Object.hasOwn(fakeGlobal, key)) return fakeGlobal[key]
    return boundToPage(globalContext[key], globalContext)
  }

  private write(key: PropertyKey, value: unknown) {
    const { globalContext, fakeGlobal } = this
    const onPage = Reflect.getOwnPropertyDescriptor(globalContext, key)
    if (!Object.hasOwn(fakeGlobal, key) && onPage) {
      if (!onPage.writable && !onPage.set) return
      const { configurable, enumerable } = onPage
      Object.defineProperty(fakeGlobal, key, { configurable, enumerable, writable: true, value })
    } else fakeGlobal[key] = value

    if (!writeThroughNames.has(key)) return
    if (!pageDescriptors.has(key)) pageDescriptors.set(key, onPage)
    globalContext[key] = value
  }

  private createProxy(): object {
    const { globalContext } = this
    return new Proxy(this.fakeGlobal, {
      get: (_fake, key) => this.read(key),
      set: (_fake, key, value) => {
        if (this.sandboxRunning) this.write(key, value)
        return true
      },
      // Also of names that nobody has: what a script assigns to them would otherwise land on the page.
      has: () => true,
      ownKeys: (fake) => [...new Set([...Reflect.ownKeys(globalContext), ...Reflect.ownKeys(fake)])],
      getOwnPropertyDescriptor: (fake, key) => {
        const own = Reflect.getOwnPropertyDescriptor(fake, key)
        const descriptor = own ?? Reflect.getOwnPropertyDescriptor(globalContext, key)
        if (own) this.descriptorsFromPage.delete(key)
        else if (descriptor) {
          this.descriptorsFromPage.add(key)
          descriptor.configurable = true
        }
        return descriptor
      },
      defineProperty: (fake, key, descriptor) =>
        Reflect.defineProperty(this.descriptorsFromPage.has(key) ? globalContext : fake, key, descriptor),
      deleteProperty: (fake, key) => {
        if (Object.hasOwn(fake, key)) delete fake[key as string]
        return true
      },
      getPrototypeOf: () => Reflect.getPrototypeOf(globalContext),
    })
  }
}
