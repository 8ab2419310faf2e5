import { useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import {
  MobileLayerStyle,
  PcLayerStyle,
  PcToolSlotStyle,
  SlideToolSlotStyle,
  TeachToolSlotStyle,
} from '../../editing/stage-tool/StageToolContainers'
import type { StageToolSlot } from '../../kernel/ids/IStageToolService'
import { useStageTool } from './StageToolContext'
import { useStageSize } from './useStageSize'

type Slots = Partial<Record<`${StageToolSlot}`, ReactNode>>

const LAYER_ID = 'stageToolLayer'
/** Between the slots there must be room left. */
const SPARE_WIDTH = 20
/** Left and right of all slots together. */
const LAYER_INSET = 20

export function StageToolLayout({ operateToolSlot, teachToolSlot, customTeachToolSlot, slideToolSlot }: Slots) {
  const { theme } = useStageTool()
  const { width } = useStageSize()
  const marker = useRef<HTMLSpanElement>(null)
  const fits = useFit(marker)
  const hasTeachTools = Boolean(teachToolSlot ?? customTeachToolSlot)
  return (
    <>
      <span ref={marker} hidden />
      <PcLayerStyle id={LAYER_ID} theme={theme} width={width}>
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

/** Whether all slots fit side by side. The layer follows the marker. */
function useFit(marker: React.RefObject<HTMLElement>) {
  const [fits, setFits] = useState(true)
  useLayoutEffect(() => {
    const layer = marker.current!.nextElementSibling as HTMLElement
    const slots = [...layer.children] as HTMLElement[]
    const observer = new ResizeObserver(() => {
      const used = slots.reduce((sum, { offsetWidth }) => sum + offsetWidth, 0)
      // Before its first resize the stage has no width.
      setFits(layer.clientWidth <= LAYER_INSET || layer.clientWidth >= used + SPARE_WIDTH)
    })
    for (const box of [layer, ...slots]) observer.observe(box)
    return () => observer.disconnect()
  }, [marker])
  return fits
}

/** On phones and tablets there is only the page switcher. */
export function MobileStageToolLayout({ slideToolSlot }: Slots) {
  const { theme } = useStageTool()
  return (
    <MobileLayerStyle id={LAYER_ID} theme={theme}>
      <SlideToolSlotStyle id="slideToolSlot">{slideToolSlot}</SlideToolSlotStyle>
    </MobileLayerStyle>
  )
}
