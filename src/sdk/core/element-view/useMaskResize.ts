/*
 * Keeps the mask paths of an element in step with its size. When a resize begins, the old size is
 * noted, and from then on the hook returns it with the scale that stretches the unchanged paths
 * for drawing. When the resize ends, the stored paths are rewritten once and the note is cleared.
 */
import { useEffect, useRef, useState } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { IElementService } from '../../kernel/ids/IElementService'
import type { ElementModel } from '../../model/ElementModel'
import { scalePath, type Scale } from './maskPaths'
import { useIsCopy } from './useIsCopy'

const unscaled: Scale = { x: 1, y: 1 }

const sizeOf = ({ data }: ElementModel): Size => data.getSome(['width', 'height'])

/**
 * A side that was 0 has no ratio, so its paths stay as they are instead of becoming infinite.
 */
const ratio = (after: number, before: number) => (before === 0 ? 1 : after / before)

function scaleFrom(start: Size, { width, height }: Size): Scale {
  return { x: ratio(width, start.width), y: ratio(height, start.height) }
}

/** A mask grows with its element. Until the resize ends, only what is drawn is scaled. */
export function useMaskResize(model: ElementModel, isMasked: boolean): { start?: Size; scale: Scale } {
  const elementService = useService(IElementService)
  // An element may be drawn several times; one of them keeps the mask.
  const isKeeper = !useIsCopy() && isMasked
  // The handlers below read the ref, since the state they closed over would be out of date. The
  // state is there to draw the view again.
  const latest = useRef<Size>(undefined)
  const [start, setStart] = useState<Size>()

  useEffect(() => {
    if (!isKeeper) return undefined
    const change = (size?: Size) => {
      latest.current = size
      setStart(size)
    }
    const before = elementService.onBeforeElementResize(({ id }) => {
      if (id === model.id) change(sizeOf(model))
    })
    const after = elementService.onElementResize(({ id }) => {
      // An end without a noted beginning has no size to compare with and is ignored.
      if (id !== model.id || !latest.current) return
      // The model has its new size by now: from 100 × 100 to 200 × 100 gives x 2 and y 1, and a
      // point at 30,40 moves to 60,40.
      scaleMask(model, scaleFrom(latest.current, sizeOf(model)))
      // The stored paths fit the new size now. Keeping the note would scale them a second time
      // when drawn.
      change()
    })
    return () => {
      before.dispose()
      after.dispose()
    }
  }, [elementService, model, isKeeper])

  return { start, scale: start ? scaleFrom(start, sizeOf(model)) : unscaled }
}

function scaleMask({ data }: ElementModel, scale: Scale) {
  if (scale.x === 1 && scale.y === 1) return
  const { maskClipPath, originMaskClipPath } = data.getSome(['maskClipPath', 'originMaskClipPath'])
  if (maskClipPath) data.set('maskClipPath', scalePath(maskClipPath, scale))
  if (originMaskClipPath?.length)
    data.set(
      'originMaskClipPath',
      originMaskClipPath.map((path) => scalePath(path, scale)),
    )
}
