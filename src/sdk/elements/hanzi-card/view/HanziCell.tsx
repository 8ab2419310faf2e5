import { type CellInputProps, HanziCellInput } from '../editing/HanziCellInput'
import type { HanziInfo } from '../records/HanziInfo'
import { HanziStrokeAnimation } from '../strokes/HanziStrokeAnimation'
import type { AnimatedHanzi } from '../strokes/StrokePainter'
import { useStrokeRun } from '../strokes/useStrokeRun'
import { HanziCellFooter } from './HanziCellFooter'
import { HanziCellHead } from './HanziCellHead'
import { HanziGlyphSvg, useGlyphFit } from './HanziGlyphSvg'
import { HanziCellPrompt } from './HanziCellPrompt'

interface HanziCellProps {
  cell: HanziInfo
  /** In any of the card's cells. */
  isWriting: boolean
  /** In this cell. */
  input?: CellInputProps
  isPlaying: boolean
  onPlay(reading?: string): void
  onChoose(reading: string): void
}

const canAnimate = (cell: HanziInfo): cell is AnimatedHanzi =>
  Boolean(cell.order?.length && cell.strokeInfo?.strokesPath.length && cell.pathInfo?.path)

export function HanziCell({ cell, isWriting, input, isPlaying, onPlay, onChoose }: HanziCellProps) {
  const strokeRun = useStrokeRun(cell.strokeInfo?.strokesPath.length ?? 0, Boolean(input))
  return (
    <section>
      <HanziCellHead cell={cell} isPlaying={isPlaying} onPlay={onPlay} onChoose={onChoose} />
      <HanziCellContent cell={cell} isWriting={isWriting} input={input} strokeRun={strokeRun} />
      <HanziCellFooter cell={cell} strokes={canAnimate(cell) ? strokeRun : undefined} />
    </section>
  )
}

interface CellContentProps extends Pick<HanziCellProps, 'cell' | 'isWriting' | 'input'> {
  strokeRun: ReturnType<typeof useStrokeRun>
}

/** The character in its box, where it is typed and written. */
function HanziCellContent({ cell, isWriting, input, strokeRun: { run, drawStrokeEnd } }: CellContentProps) {
  const fit = useGlyphFit(cell.pathInfo)
  return (
    <div className={isWriting ? 'character writing' : 'character'}>
      {input?.caret.isSelected && <mark />}
      <HanziGlyphSvg cell={cell} fit={fit} />
      {run && canAnimate(cell) && fit && (
        <HanziStrokeAnimation hanzi={cell} fit={fit} run={run} onEnd={drawStrokeEnd} />
      )}
      {!cell.hanzi && !isWriting && <HanziCellPrompt lines={['double_click', 'hanzi_or_word']} />}
      {!cell.hanzi && input && <HanziCellPrompt lines={['press_space', 'add_empty_hanzi']} />}
      {input && <HanziCellInput {...input} />}
    </div>
  )
}
