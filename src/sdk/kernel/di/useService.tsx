import type { Container } from 'inversify'
import { createContext, useContext, useMemo, type ComponentType, type ReactNode } from 'react'
import { orvuDepsContainer, type ServiceId } from './container'

const ContainerContext = createContext<Container | undefined>(undefined)

/** Gives the views below it the services of `container`, by default those of the page's own one. */
export function ServiceProvider({ container, children }: { container?: Container; children?: ReactNode }) {
  return <ContainerContext.Provider value={container ?? orvuDepsContainer}>{children}</ContainerContext.Provider>
}

/** Dialogs have React roots of their own and so no provider above them: they reach the current container. */
function useContainer() {
  return useContext(ContainerContext) ?? orvuDepsContainer
}

export function useService<T>(id: ServiceId<T>): T {
  const container = useContainer()
  return useMemo(() => container.get(id), [container, id])
}

/** Decorates a view: the service of `id` arrives as its property `propName`. Several decorators stack. */
export function injectService<T>(propName: string, id: ServiceId<T>) {
  // A decorator can't change the declared type of a class, so the view keeps its own properties.
  return <C extends ComponentType<any>>(View: C): C => {
    const Plain = View as ComponentType<Record<string, unknown>>
    function WithService(props: Record<string, unknown>) {
      return <Plain {...props} {...{ [propName]: useService(id) }} />
    }
    return WithService as unknown as C
  }
}
