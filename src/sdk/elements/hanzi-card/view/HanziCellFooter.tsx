import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { HanziInfo } from '../records/HanziInfo'

interface CellFooterProps {
  cell: HanziInfo
  /** Without them the buttons are dim. */
  strokes?: { drawAllStroke(): void; drawStrokeByStep(): void }
}

export function HanziCellFooter({ cell, strokes }: CellFooterProps) {
  const texts = useService(II18ner)
  const text = (key: string) => texts.formatMessage(`hanzi:${key}`)
  return (
    <footer>
      <dl>
        <dt>{text('strokes')}</dt>
        <dd>{cell.strokeCount || 0}</dd>
        <dt>{text('radical')}</dt>
        <dd>{cell.radical || text('empty')}</dd>
      </dl>
      <button type="button" data-orvu-cursor="pointer" disabled={!strokes} onClick={strokes?.drawAllStroke}>
        {text('continuous')}
      </button>
      <button type="button" data-orvu-cursor="pointer" disabled={!strokes} onClick={strokes?.drawStrokeByStep}>
        {text('step_by_step')}
      </button>
    </footer>
  )
}
