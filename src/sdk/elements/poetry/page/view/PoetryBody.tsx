/*
 * Chooses one of three layouts by the page's `classicalWorksState` and fills it with `PoetryPart`
 * lines. Each layout reads its own list of lines from the model and falls back to an empty list.
 * The two translation layouts lead to each other by a toggle button, which only reports the wanted
 * state through `onSwitch`; the layout changes once the model holds that state.
 */
import { range } from 'lodash-es'
import { useService } from '../../../../kernel/di/useService'
import { II18ner } from '../../../../kernel/ids/II18ner'
import { CollapseIcon, ExpandIcon } from '../../../elementIcons'
import { ClassicalWorksState } from '../../records/PoemRecord'
import { getEditorMaxWidth } from '../../records/poemSizes'
import { isShi } from '../isShi'
import type { ClassicalWorkElementModel } from '../PoemPageModel'
import { PoetryPart, TEXT_PADDING } from './PoetryPart'

interface PoetryBodyProps {
  model: ClassicalWorkElementModel
  onSwitch(state: ClassicalWorksState): void
}

export function PoetryBody({ model, onSwitch }: PoetryBodyProps) {
  switch (model.data.getIn('classicalWorksState')) {
    case ClassicalWorksState.TranslationExpand:
      return <OriginalAndTranslation model={model} onSwitch={onSwitch} />
    case ClassicalWorksState.TranslationPackUp:
      return <TranslationAlone model={model} onSwitch={onSwitch} />
    // `OriginalText` comes here, and so does a state that matches neither case above.
    default:
      return <OriginalTextView model={model} />
  }
}

function OriginalTextView({ model }: { model: ClassicalWorkElementModel }) {
  const { data } = model
  // Passed on to each line, whose box then shrinks to its words.
  const isVerse = isShi(data)
  return (
    <section className={isVerse ? 'verses' : undefined}>
      {(data.getIn('editors') ?? []).map((line, index) => (
        <PoetryPart key={index} model={model} line={line} editorName="editors" index={index} isVerse={isVerse} />
      ))}
    </section>
  )
}

/**
 * Lines are paired by index, and the longer list decides the number of rows. With 3 originals and
 * 2 translations the third row shows the text for a missing translation; with 2 and 3 its left
 * cell stays empty.
 */
function OriginalAndTranslation({ model, onSwitch }: PoetryBodyProps) {
  const texts = useService(II18ner)
  // The list name here and the `editorName` given to `PoetryPart` must agree, because the part
  // builds from it the place where edits, masks and annotations are applied.
  const originals = model.data.getIn('translationOriginalEditors') ?? []
  const translations = model.data.getIn('translationExpandEditors') ?? []
  // The column is as wide as the text with its padding on both sides: a text of 400 px gives 400 +
  // 2 * 12 = 424. Set on the cell, the width also holds in rows without an original, so the
  // translations stay aligned.
  const originalWidth = getEditorMaxWidth('translationOriginalEditors') + 2 * TEXT_PADDING
  return (
    <section className="side-by-side">
      {range(Math.max(originals.length, translations.length)).map((index) => (
        <div key={index} className="row">
          <div className="original" style={{ width: originalWidth }}>
            {originals[index] && (
              <PoetryPart model={model} line={originals[index]} editorName="translationOriginalEditors" index={index} />
            )}
          </div>
          {translations[index] ? (
            <PoetryPart model={model} line={translations[index]} editorName="translationExpandEditors" index={index} />
          ) : (
            <p className="no-translation">{texts.formatMessage('poetry:no_translation')}</p>
          )}
        </div>
      ))}
      <button
        type="button"
        className="toggle"
        aria-label="收起原文"
        data-orvu-cursor="pointer"
        onClick={() => onSwitch(ClassicalWorksState.TranslationPackUp)}
      >
        <CollapseIcon width={24} height={24} />
      </button>
    </section>
  )
}

/**
 * Uses the list kept for this view, not the one shown beside the original, as each has its own
 * open annotations.
 */
function TranslationAlone({ model, onSwitch }: PoetryBodyProps) {
  return (
    <section>
      {(model.data.getIn('translationPackUpEditors') ?? []).map((line, index) => (
        <PoetryPart key={index} model={model} line={line} editorName="translationPackUpEditors" index={index} />
      ))}
      <button
        type="button"
        className="toggle"
        aria-label="展开原文"
        data-orvu-cursor="pointer"
        onClick={() => onSwitch(ClassicalWorksState.TranslationExpand)}
      >
        <ExpandIcon width={24} height={24} />
      </button>
    </section>
  )
}
