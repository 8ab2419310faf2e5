import { recordStep } from '../../../editing/history/recordStep'
import type { CtrlElement } from '../../../model/CtrlElement'
import type { ElementModel } from '../../../model/ElementModel'
import { ELineType } from '../../../save-info/values/enums'

/** What the buttons "foreground" and "background" change. */
export type ColorTarget = 'foreground' | 'background'

export interface PickedColor {
  type: 'stroke' | 'fill'
  value: string
}

/** Types without a border or a fill lack the operations. */
type ColoredElement = CtrlElement & {
  getStroke?(): { color?: string } | string | undefined
  setStroke?(color: string): void
  setStrokeWidth?(width: number): void
  getLineType?(): string
  setLineType?(type: string): void
  getFill?(): { _type?: string; color?: string } | undefined
  setFill?(color: string): void
}

export const NO_COLOR = 'rgba(0,0,0,0)'

/** The colour that all elements have, or an empty text. */
export function commonColor(models: readonly ElementModel[], target: ColorTarget): string {
  const colors = new Set(models.map(({ ctrlElement }) => colorOf(ctrlElement, target)))
  return colors.size === 1 ? [...colors][0] : ''
}

function colorOf(element: ColoredElement, target: ColorTarget): string {
  if (target === 'foreground') {
    const stroke = element.getStroke?.()
    return (typeof stroke === 'string' ? stroke : stroke?.color) ?? ''
  }
  const fill = element.getFill?.()
  const color = (fill?._type === 'ColorBrush' && fill.color) || ''
  const numbers = color.match(/[\d.]+/g) ?? []
  return numbers.length === 4 && numbers[3] === '0' ? NO_COLOR : color
}

/** One undo step. An element without a line gets one, or its new colour would not show. */
export function applyColor(models: readonly ElementModel[], target: ColorTarget, color: string) {
  recordStep(() => {
    for (const { ctrlElement } of models) {
      const element: ColoredElement = ctrlElement
      if (target === 'background') {
        element.setFill?.(color)
        continue
      }
      element.setStroke?.(color)
      if (element.getLineType?.() !== ELineType.None) continue
      element.setLineType?.(ELineType.Normal)
      element.setStrokeWidth?.(2)
    }
  })
}
