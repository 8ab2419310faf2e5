import { type SyntheticEvent, useRef } from 'react'
import { FontIcon } from '../../../icons/FontIcon'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { IStageService } from '../../../kernel/ids/IStageService'
import { usePressShield } from '../../../ui/usePressShield'
import './drawing.css'

/** Tells how to complete a polygon. Where there is no keyboard and no right button, its button does. */
export function GeometryFinishBar({ onFinish }: { onFinish(): void }) {
  const i18ner = useService(II18ner)
  const { width, height } = useService(IStageService).getSize()
  const bar = useRef<HTMLDivElement>(null)
  usePressShield(bar)
  // A release beside the canvas would end the drawing.
  const keep = (event: SyntheticEvent) => event.stopPropagation()
  return (
    <div
      ref={bar}
      className="orvu-geometry-finish-bar"
      style={{ left: width / 2, top: height * 0.8 }}
      onMouseUp={keep}
      onTouchEnd={keep}
    >
      {i18ner.formatMessage('geometry:close_to_finish')}
      <button type="button" aria-label={i18ner.formatMessage('geometry:confirm')} onClick={onFinish}>
        <FontIcon name="ok" />
      </button>
    </div>
  )
}
