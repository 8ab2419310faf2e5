/*
 * Carries configuration, service API, platform and theme from the bar down to its controls,
 * without passing them through each layer.
 */
import { createContext, useContext } from 'react'
import type { StageToolConfig, StageToolPlatform, StageToolServiceApi } from '../../kernel/ids/IStageToolService'
import type { StageToolTheme } from './stageToolThemes'

export interface StageToolContextValue {
  config: StageToolConfig
  serviceApi: StageToolServiceApi
  platform: `${StageToolPlatform}`
  theme: StageToolTheme
}

/** What every control of the bar can read. */
export const StageToolContext = createContext<StageToolContextValue | undefined>(undefined)

export function useStageTool(): StageToolContextValue {
  const value = useContext(StageToolContext)
  // The context has no usable default, so a control outside of the bar fails at once and with a
  // clear message.
  if (!value) throw new Error('Controls of the stage tools belong inside of the bar.')
  return value
}
