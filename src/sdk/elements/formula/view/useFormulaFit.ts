import { isEqual } from 'lodash-es'
import { useLayoutEffect, useRef } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import type { Size } from '../../../kernel/base/PositionInfo'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { ElementModel } from '../../../model/ElementModel'
import { offSlide } from '../offSlide'
import type { FormulaElementData } from '../FormulaElementData'
import type { FormulaLayout } from '../typesetting/layOutFormula'

const fontSizePx = 50
/** Room for the text that is shown in place of a formula. */
const unsupportedSize: Size = { width: 200, height: 100 }

/**
 * Fits an element to its formula: a new one gets its size and place by it, `firstScale` times as large, and after an
 * edit the element grows or shrinks with the formula. Neither is an undo step: it follows the step that changed the
 * formula.
 */
export function useFormulaFit(
  { id, data }: ElementModel<FormulaElementData>,
  formula: FormulaLayout | undefined,
  firstScale: number,
) {
  const elementService = useService(IElementService)
  const slideService = useService(ISlideService)
  const isEditMode = useService(IConfigService).isEditMode()
  const isShadowCopy = useIsShadowCopy()
  const elementSize = data.getSome(['width', 'height'])
  const isNew = !elementSize.width || !elementSize.height
  const lastElementSize = useRef(elementSize)

  /** A stored one that lacks only its size stays where it is. */
  const putInMiddle = (size: Size) => {
    const slide = slideService.getSize()
    const { x, y } = data.getSome(['x', 'y'])
    if (Math.min(x, y) <= offSlide.x || (!x && !y))
      data.merge({ x: (slide.width - size.width) / 2, y: (slide.height - size.height) / 2 })
    elementService.updateSize(id, size)
  }

  const followFormula = (originWidth: number, originHeight: number) => {
    const { width, height } = elementSize
    const last = data.getSome(['originWidth', 'originHeight'])
    const isSameSize = originWidth === last.originWidth && originHeight === last.originHeight
    // A formula that comes with a size, from another teacher's edit, keeps it.
    const hasOwnSize = !isEqual(elementSize, lastElementSize.current)
    if (!isEditMode || !last.originWidth || !last.originHeight || isSameSize || hasOwnSize) return
    elementService.updateSize(id, {
      width: (originWidth * width) / last.originWidth,
      height: (originHeight * height) / last.originHeight,
    })
  }

  useLayoutEffect(() => {
    if (isShadowCopy) return
    if (!formula) {
      if (isNew) putInMiddle(unsupportedSize)
      return
    }
    const originWidth = (formula.width * fontSizePx) / 1000
    const originHeight = (formula.height * fontSizePx) / 1000
    if (isNew) putInMiddle({ width: originWidth * firstScale, height: originHeight * firstScale })
    else followFormula(originWidth, originHeight)
    data.merge({ originWidth, originHeight, isFromEdit: false })
    // Only another formula has another size.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [formula])

  useLayoutEffect(() => {
    lastElementSize.current = data.getSome(['width', 'height'])
  })
}
