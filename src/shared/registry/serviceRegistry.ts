/** A class whose constructor takes the services that it depends on. */
export type ServiceClass<T = unknown> = new (...dependencies: any[]) => T

/** Marks a class as needing a service. The markers stand in the order in which its constructor takes them. */
export type InjectionMarker = <C extends ServiceClass<any>>(consumer: C) => void

const dependencyList = '$DI_depend_Linked_list'

/** The classes that a class names itself; those of its base class don't count. */
function dependenciesOf(service: ServiceClass): ServiceClass[] {
  return Object.hasOwn(service, dependencyList) ? (service as any)[dependencyList] : []
}

/**
 * Makes the marker that injects `service` into others:
 *
 *     export const injectWsService = createDecorator(WsService)
 *
 *     @injectWsService
 *     @injectLogger
 *     class IotService { constructor(private ws: WsService, private logger: LoggerService) {} }
 */
export function createDecorator(service: ServiceClass<any>): InjectionMarker {
  const marker: InjectionMarker = (consumer) => {
    if ((consumer as ServiceClass) === service) throw new Error('not inject youself')
    // Decorators run from the last to the first, so each goes before those that ran already.
    Object.defineProperty(consumer, dependencyList, {
      value: [service, ...dependenciesOf(consumer)],
      configurable: true,
    })
  }
  marker.toString = () => service.name
  return marker
}

/** Holds the one instance of every service of a process. */
export class ServiceRegistry {
  private readonly instances = new Map<ServiceClass, unknown>()

  /** The one instance of a class, made now when there is none, after those it depends on. */
  registerSingleton<T>(service: ServiceClass<T>): T {
    return this.instanceOf(service, []) as T
  }

  getService<T>(service: ServiceClass<T>): T {
    return this.registerSingleton(service)
  }

  /** Puts in something that was made elsewhere, before anybody asks for it. */
  provide<T>(service: ServiceClass<T>, instance: T) {
    this.instances.set(service, instance)
  }

  private instanceOf(service: ServiceClass, consumers: ServiceClass[]): unknown {
    if (this.instances.has(service)) return this.instances.get(service)
    if (consumers.includes(service)) {
      const circle = [...consumers.slice(consumers.indexOf(service)), service].map((each) => each.name)
      throw new Error(`Services depend on each other in a circle: ${circle.join(' → ')}`)
    }
    const dependencies = dependenciesOf(service).map((each) => this.instanceOf(each, [...consumers, service]))
    const instance = new service(...dependencies)
    this.instances.set(service, instance)
    return instance
  }
}

/** The registry of this process: one in the desktop process, one in each page. */
export const serviceRegistry = new ServiceRegistry()

export const registerSingleton = serviceRegistry.registerSingleton.bind(serviceRegistry) as <T>(
  service: ServiceClass<T>,
) => T
export const getService = registerSingleton
