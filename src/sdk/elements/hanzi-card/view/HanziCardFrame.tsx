import { forwardRef, type CSSProperties, type ReactNode } from 'react'
import type { HanziCardModel } from '../HanziCardModel'
import './hanziCard.css'

/** The card is laid out in its own size and drawn larger or smaller as a whole. */
export const HanziCardFrame = forwardRef<HTMLDivElement, { model: HanziCardModel; children: ReactNode }>(
  ({ model, children }, ref) => (
    <div
      ref={ref}
      className="orvu__hanzi-card"
      style={{ '--scale': model.ctrlElement.getScaleRatio() } as CSSProperties}
    >
      {children}
    </div>
  ),
)
