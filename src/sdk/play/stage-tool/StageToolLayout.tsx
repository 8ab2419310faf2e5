import { useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import {
  MobileLayerStyle,
  PcLayerStyle,
  PcToolSlotStyle,
  SlideToolSlotStyle,
  TeachToolSlotStyle,
} from '../../editing/stage-tool/StageToolContainers'
import { STAGE_TOOL_LAYER_ID } from '../../kernel/constants/widgetBox'
import { useService } from '../../kernel/di/useService'
import { IStageToolService, StagePlayMode, type StageToolSlot } from '../../kernel/ids/IStageToolService'
import { useStageTool } from './StageToolContext'
import { useSlideWidth } from './useSlideWidth'
import { useStageSize } from './useStageSize'

type Slots = Partial<Record<`${StageToolSlot}`, ReactNode>>

/** Between the slots there must be room left. */
const SPARE_WIDTH = 20
const SLOT_GAP = 12

export function StageToolLayout({ operateToolSlot, teachToolSlot, customTeachToolSlot, slideToolSlot }: Slots) {
  const { theme } = useStageTool()
  const { width } = useStageSize()
  const slideWidth = useSlideWidth()
  const isPictureDisplay = useService(IStageToolService).getPlayMode() !== StagePlayMode.none
  const marker = useRef<HTMLSpanElement>(null)
  const needed = useNeededWidth(marker)
  // Before its first resize the stage has no width.
  const fits = width === 0 || width >= needed
  // Between the slide's edges, where there is room for all tools. Pictures have edges of their own, and whoever turns
  // their pages needs the tools to stay where they are.
  const layerWidth = fits && !isPictureDisplay ? Math.min(width, Math.max(slideWidth, needed + 2 * SLOT_GAP)) : width
  const hasTeachTools = Boolean(teachToolSlot ?? customTeachToolSlot)
  return (
    <>
      <span ref={marker} hidden />
      <PcLayerStyle
        id={STAGE_TOOL_LAYER_ID}
        theme={theme}
        width={layerWidth}
        style={{ left: (width - layerWidth) / 2 }}
      >
        <PcToolSlotStyle id="operateToolSlot" theme={theme}>
          {operateToolSlot}
        </PcToolSlotStyle>
        <TeachToolSlotStyle id="teachToolSlot" isShow={hasTeachTools && fits}>
          {teachToolSlot && (
            <PcToolSlotStyle id="defaultTeachToolSlot" theme={theme}>
              {teachToolSlot}
            </PcToolSlotStyle>
          )}
          {customTeachToolSlot && (
            <PcToolSlotStyle id="customTeachToolSlot" theme={theme}>
              {customTeachToolSlot}
            </PcToolSlotStyle>
          )}
        </TeachToolSlotStyle>
        <PcToolSlotStyle id="slideToolSlot" theme={theme}>
          {slideToolSlot}
        </PcToolSlotStyle>
      </PcLayerStyle>
    </>
  )
}

/** In which all slots stand side by side. The layer follows the marker. */
function useNeededWidth(marker: React.RefObject<HTMLElement>) {
  const [needed, setNeeded] = useState(0)
  useLayoutEffect(() => {
    const layer = marker.current!.nextElementSibling as HTMLElement
    const slots = [...layer.children] as HTMLElement[]
    const observer = new ResizeObserver(() =>
      setNeeded(slots.reduce((sum, { offsetWidth }) => sum + offsetWidth, SPARE_WIDTH)),
    )
    for (const slot of slots) observer.observe(slot)
    return () => observer.disconnect()
  }, [marker])
  return needed
}

/** On phones and tablets there is only the page switcher. */
export function MobileStageToolLayout({ slideToolSlot }: Slots) {
  const { theme } = useStageTool()
  return (
    <MobileLayerStyle id={STAGE_TOOL_LAYER_ID} theme={theme}>
      <SlideToolSlotStyle id="slideToolSlot">{slideToolSlot}</SlideToolSlotStyle>
    </MobileLayerStyle>
  )
}
