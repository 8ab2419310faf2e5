import type { IDisposable } from '../base/Disposable'
import { inject, injectable } from '../di/container'
import type { DomEventOptions, HubEventMap, IDOMEventListener, SyntheticEvent } from '../ids/IDOMEventListener'
import { ILogService, LoggerName, type Logger } from '../ids/ILogService'
import { domEventPlugins } from './domEventPlugins'
import { DragMouseUpCapturePlugin, PointerEventPlugin } from './plugins'

const MANY_SUBSCRIPTIONS = 400

interface Entry {
  handler(event: unknown): void
  options: DomEventOptions
}

/** A native listener that all handlers of one target, type and phase share. */
interface Binding {
  users: number
  passive?: boolean
}

interface TargetEvents {
  /** By the type that was asked for, native or synthetic. */
  handlers: Map<string, readonly Entry[]>
  bindings: Map<string, Binding>
}

/** Which types of an event were stopped. On the event itself, where every target finds it. */
type StoppedEvent = Event & { ORVUStopPropagation?: Record<string, true> }

const describe = (target: EventTarget | null) => {
  const { tagName, className } = (target ?? {}) as Partial<Element>
  return `${tagName} - ${className}`
}

@injectable()
export class DOMEventListener implements IDOMEventListener {
  private eventListenerMap = new WeakMap<EventTarget, TargetEvents>()
  private bindingCount = 0
  private logger: Logger

  constructor(@inject(ILogService) logService: ILogService) {
    this.logger = logService.getLogger(LoggerName.DOM_EVENT_LISTENER)
    domEventPlugins.register(PointerEventPlugin, DragMouseUpCapturePlugin)
  }

  addEvent<Type extends keyof HubEventMap>(
    target: EventTarget,
    type: Type | `${Type}`,
    handler: (event: HubEventMap[Type]) => void,
    options: DomEventOptions = {},
  ): IDisposable {
    const nativeTypes = domEventPlugins.getNativeEvent(type)
    const entry: Entry = { handler: handler as Entry['handler'], options }
    const events = this.eventsOf(target)
    events.handlers.set(type, [...(events.handlers.get(type) ?? []), entry])
    if (++this.bindingCount > MANY_SUBSCRIPTIONS)
      this.logger.warn(`当前绑定的事件数量达到 ${MANY_SUBSCRIPTIONS}，请注意是否存在内存泄漏`)
    this.logger.info(
      `添加事件 ${type} 到 ${describe(target)},配置为 ${JSON.stringify(options)}, 对应的原生事件为 ${JSON.stringify(nativeTypes)}`,
    )
    for (const nativeType of nativeTypes) this.bind(target, nativeType, options)

    let isDisposed = false
    const dispose = () => {
      if (isDisposed) return
      isDisposed = true
      this.bindingCount--
      events.handlers.set(
        type,
        events.handlers.get(type)!.filter((other) => other !== entry),
      )
      for (const nativeType of nativeTypes) this.unbind(target, nativeType, options)
    }
    // Handled here, since the native listener is shared and must outlive this one handler.
    options.signal?.addEventListener('abort', dispose, { once: true })
    if (options.once)
      entry.handler = (event) => {
        dispose()
        handler(event as HubEventMap[Type])
      }
    return { dispose }
  }

  private eventsOf(target: EventTarget): TargetEvents {
    let events = this.eventListenerMap.get(target)
    if (!events) this.eventListenerMap.set(target, (events = { handlers: new Map(), bindings: new Map() }))
    return events
  }

  private bind(target: EventTarget, nativeType: string, { capture = false, passive, preventDefault }: DomEventOptions) {
    const { bindings } = this.eventsOf(target)
    const key = `${nativeType} ${capture}`
    const present = bindings.get(key)
    const wanted = preventDefault ? false : passive
    const dispatcher = capture ? this.dispatchCapture : this.dispatchBubble
    if (present) {
      present.users++
      // Browsers take some listeners for passive unless told otherwise, and then nothing can be prevented.
      if (wanted !== false || present.passive === false) return
      target.removeEventListener(nativeType, dispatcher, capture)
      present.passive = false
    } else bindings.set(key, { users: 1, passive: wanted })
    target.addEventListener(nativeType, dispatcher, { capture, ...(wanted !== undefined && { passive: wanted }) })
    this.logger.info('bindEvent', describe(target), nativeType)
  }

  private unbind(target: EventTarget, nativeType: string, { capture = false }: DomEventOptions) {
    const { bindings } = this.eventsOf(target)
    const key = `${nativeType} ${capture}`
    const binding = bindings.get(key)!
    if (--binding.users > 0) return
    bindings.delete(key)
    target.removeEventListener(nativeType, capture ? this.dispatchCapture : this.dispatchBubble, capture)
    this.logger.info('_unbindEvent', describe(target), nativeType)
  }

  private dispatchCapture = (event: Event) => this.dispatch(event, true)
  private dispatchBubble = (event: Event) => this.dispatch(event, false)

  private dispatch(event: Event, isCapture: boolean) {
    const target = event.currentTarget
    if (!target) return
    const syntheticEvents = domEventPlugins.extractEvents(event.type, event)
    this.trigger(target, event.type, event, isCapture)
    for (const synthetic of syntheticEvents)
      this.trigger(target, synthetic.type, synthetic.nativeEvent, isCapture, synthetic)
  }

  private trigger(
    target: EventTarget,
    type: string,
    nativeEvent: StoppedEvent,
    isCapture: boolean,
    synthetic?: SyntheticEvent,
  ) {
    for (const { handler, options } of this.eventsOf(target).handlers.get(type) ?? []) {
      if (Boolean(options.capture) !== isCapture) continue
      const isStopped = nativeEvent.ORVUStopPropagation?.[type]
      if (isStopped && !options.ensure) continue

      const view = this.guarded(nativeEvent)
      handler(synthetic ? { ...synthetic, nativeEvent: view } : view)

      if (options.preventDefault) {
        this.logger.info(`${type} 事件的一个回调阻止了默认行为`)
        nativeEvent.preventDefault()
      }
      if (isStopped) this.logger.info(`${type} 事件的一个回调的 ensure 被设置为true, 必然执行`)
      if (options.stopPropagation) {
        this.logger.info(`事件 ${type} 在 ${describe(target)}上被阻止了冒泡`)
        nativeEvent.ORVUStopPropagation = { ...nativeEvent.ORVUStopPropagation, [type]: true }
      }
    }
  }

  /** Other handlers share the event, so one of them alone can't stop it; the options can. */
  private guarded(event: Event): Event {
    return new Proxy(event, {
      get: (native, key) => {
        if (key === 'stopPropagation' || key === 'preventDefault')
          return () => this.logger.warn(`请使用 ORVU 提供的 ${key} 配置项, 本次调用将被忽略`)
        const value = Reflect.get(native, key, native)
        return typeof value === 'function' ? value.bind(native) : value
      },
      set: (native, key, value) => Reflect.set(native, key, value, native),
    })
  }
}
