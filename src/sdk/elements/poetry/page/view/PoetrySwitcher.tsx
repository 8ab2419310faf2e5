/*
 * Shows two tabs, one for the original and one for the translation, and reports the state that a
 * click asks for.
 */
import { useService } from '../../../../kernel/di/useService'
import { II18ner } from '../../../../kernel/ids/II18ner'
import { ClassicalWorksState } from '../../records/PoemRecord'

const { OriginalText, TranslationExpand } = ClassicalWorksState

interface PoetrySwitcherProps {
  state: ClassicalWorksState
  onSwitch(state: ClassicalWorksState): void
}

export function PoetrySwitcher({ state, onSwitch }: PoetrySwitcherProps) {
  const texts = useService(II18ner)
  // Both translation states count as the second tab.
  const isOriginal = state === OriginalText
  // A click on the active tab does nothing, so a translation shown alone isn't switched back to
  // the side-by-side view.
  const entry = (key: string, isActive: boolean, target: ClassicalWorksState) => (
    <button
      type="button"
      role="tab"
      aria-selected={isActive}
      data-orvu-cursor="pointer"
      onClick={() => !isActive && onSwitch(target)}
    >
      {texts.formatMessage(`poetry:${key}`)}
    </button>
  )
  return (
    <nav role="tablist">
      {entry('original', isOriginal, OriginalText)}
      {entry('translation', !isOriginal, TranslationExpand)}
    </nav>
  )
}
