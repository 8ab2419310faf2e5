/*
 * Puts the tool bar together from its configuration. Platform, mode and window width give a theme,
 * which reaches the controls through the context along with the configuration and the service API.
 * The platform also picks the layout and the set of slots; a slot that isn't shown is handed over
 * as undefined, so the layout can leave out its frame.
 */
import { useEffect, useMemo, useRef } from 'react'
import { useService } from '../../kernel/di/useService'
import {
  IStageToolService,
  StageToolKey,
  StageToolMode,
  StageToolPlatform,
  type StageToolConfig,
  type StageToolServiceApi,
  type StageToolSlotConfig,
} from '../../kernel/ids/IStageToolService'
import { StageToolContext } from './StageToolContext'
import { MobileStageToolLayout, StageToolLayout } from './StageToolLayout'
import { StageToolSlotItems } from './StageToolSlotItems'
import { stageToolTheme } from './stageToolThemes'
import { usePressShield } from '../../ui/usePressShield'
import { useWindowWidth } from './useWindowWidth'

export interface StageToolBarProps {
  config: StageToolConfig
  serviceApi: StageToolServiceApi
}

/** The tools along the bottom of the stage. */
export function StageToolBar(props: StageToolBarProps) {
  // Anything but true, a missing value too, hides the bar. The check stands outside of `Bar`, so a
  // hidden bar is unmounted and its effects are cleaned up.
  return props.config.show === true ? <Bar {...props} /> : null
}

const layouts = { [StageToolPlatform.pc]: StageToolLayout, [StageToolPlatform.mobile]: MobileStageToolLayout }

function Bar({ config, serviceApi }: StageToolBarProps) {
  const { platform = StageToolPlatform.pc, theme: mode = StageToolMode.default } = config
  const windowWidth = useWindowWidth()
  // Memoized because the effect below depends on the theme's identity: a new object on every
  // render would trigger the update each time.
  const theme = useMemo(() => stageToolTheme(platform, mode, windowWidth), [platform, mode, windowWidth])

  const stageToolService = useService(IStageToolService)
  // Runs after mounting and after a change of theme, when the new look is already in the document.
  useEffect(() => stageToolService.triggerStageToolThemeConfigUpdate(), [stageToolService, theme])

  const box = useRef<HTMLDivElement>(null)
  usePressShield(box)

  // A fresh object on every render would make all readers of the context render again.
  const context = useMemo(() => ({ config, serviceApi, platform, theme }), [config, serviceApi, platform, theme])
  // A platform without an entry gives undefined, and the box then stays empty.
  const Layout = layouts[platform]
  const { operateToolSlot, teachToolSlot, customTeachToolSlot, slideToolSlot } = config.custom?.[platform] ?? {}
  return (
    <StageToolContext.Provider value={context}>
      <div ref={box}>
        {Layout && (
          <Layout
            operateToolSlot={drawSlot(operateToolSlot)}
            teachToolSlot={drawSlot(teachToolSlot, StageToolKey.selector)}
            customTeachToolSlot={drawSlot(customTeachToolSlot)}
            slideToolSlot={drawSlot(slideToolSlot)}
          />
        )}
      </div>
    </StageToolContext.Provider>
  )
}

/**
 * The default item is the tool the slot falls back to. In this bar only the teaching slot has one,
 * so the others can end up with no active tool.
 */
function drawSlot(slot: StageToolSlotConfig | undefined, defaultSlotItemId?: string) {
  if (slot?.show !== true) return undefined
  return <StageToolSlotItems slotItems={Object.values(slot.slotItems ?? {})} defaultSlotItemId={defaultSlotItemId} />
}
