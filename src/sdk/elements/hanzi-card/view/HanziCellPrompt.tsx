import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'

type PromptLine = 'double_click' | 'hanzi_or_word' | 'press_space' | 'add_empty_hanzi'

/** What can be done with an empty cell. */
export function HanziCellPrompt({ lines }: { lines: PromptLine[] }) {
  const texts = useService(II18ner)
  return (
    <p className="prompt">
      {lines.map((line) => (
        <span key={line}>{texts.formatMessage(`hanzi:${line}`)}</span>
      ))}
    </p>
  )
}
