import { useContext, useState } from 'react'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'

/**
 * Reports a slide or group as loaded in place of the container around it. One that starts without content leaves that
 * to the container.
 */
export function useLoadReport(firstIds: readonly string[]): ((id: string) => void) | undefined {
  const { getLoaded } = useContext(ContainerLoadedContext)
  const [isTakenOver] = useState(firstIds.length > 0)
  return isTakenOver ? getLoaded() : undefined
}
