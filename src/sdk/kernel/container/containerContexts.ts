import { createContext } from 'react'

/** Whether a thumbnail or preview is being drawn. */
export const ContainerPureContext = createContext({ isPure: false })

export interface ContainerLoading {
  /** Takes over the report: the container says that it's loaded when the result is called. */
  getLoaded(): (id: string) => void
}

export const ContainerLoadedContext = createContext<ContainerLoading>({ getLoaded: () => () => {} })
