/*
 * Shows the lines of the original next to fields for their translations, matched by row number.
 * Edits run through `setTranslations`, which takes the list from the newest poem, so that closing
 * a text on leaving and a change that follows at once both count. Enter adds a row, Backspace
 * removes an empty one, and a paste of several lines is dealt out over rows.
 */
import type { ClipboardEvent, KeyboardEvent } from 'react'
import { ChineseField } from './ChineseField'
import { chineseOnlyMessage } from './PoemOriginalTextStep'
import type { PoemStepProps } from './PoemInfoStep'
import { translationsOf } from './NewPoem'
import { poemLines } from './poemRows'
import { useFocusField } from './useFocusField'
import { insertRows, linesOf, MAX_ROWS, punctuate } from './writtenText'

type Field = HTMLInputElement | HTMLTextAreaElement

interface PoemTranslationStepProps extends PoemStepProps {
  onError(text: string): void
}

/** Each line of the original with its translation beside it. Translations may be more. */
export function PoemTranslationStep({ poem, onChange, onError }: PoemTranslationStepProps) {
  const { container, changeAndFocus } = useFocusField()
  const lines = poemLines(poem.rows)
  const translations = translationsOf(poem)
  const { length } = translations
  const setTranslations = (edit: (translations: string[]) => string[]) =>
    onChange((current) => ({ translations: edit(translationsOf(current)) }))

  const write = (row: number, text: string, typed: string) => {
    // Milder than for the original: the message appears only when nothing of the input was left,
    // as with abc.
    onError(typed && !text ? chineseOnlyMessage : '')
    // A translation is one row, and a line break inside it would shift the ones below against
    // their originals.
    setTranslations((current) => current.with(row, text.replaceAll(/[\r\n]/g, '')))
  }
  const leave = (row: number) => setTranslations((current) => current.with(row, punctuate(current[row], '。')))
  const addBelow = (row: number) => {
    // At `MAX_ROWS` Enter adds nothing and the caret stays.
    if (length < MAX_ROWS)
      changeAndFocus(() => setTranslations((current) => current.toSpliced(row + 1, 0, '')), row + 1)
  }
  const removeEmpty = (row: number, event: KeyboardEvent<Field>) => {
    // There are never fewer rows than lines of the original through this key: with three lines, a
    // fourth empty row can go but none of the first three.
    if (event.currentTarget.value || length <= lines.length) return
    // The caret moves to the row above, where the browser's own Backspace would delete a
    // character.
    event.preventDefault()
    changeAndFocus(() => setTranslations((current) => current.toSpliced(row, 1)), row - 1)
  }
  const paste = (row: number, event: ClipboardEvent<Field>) => {
    const pasted = linesOf(event.clipboardData.getData('text/plain'))
    if (pasted.length < 2) return
    event.preventDefault()
    // An empty row is replaced and a written one is followed. Two lines pasted into the first of
    // three empty rows give four rows, the later ones pushed down.
    setTranslations((current) => insertRows(current, row, !current[row], pasted))
  }
  return (
    <div className="translations" ref={container}>
      <h3>正文内容</h3>
      <h3>对应翻译</h3>
      {translations.map((text, row) => (
        // oxlint-disable-next-line react/no-array-index-key
        <div className="row" key={row}>
          <p>{lines[row]}</p>
          <ChineseField
            label={`第${row + 1}行的翻译`}
            isGrowing
            value={text}
            placeholder="与左侧正文对应，支持粘贴整段翻译"
            onWrite={(written, typed) => write(row, written, typed)}
            onLeave={() => leave(row)}
            onEnter={() => addBelow(row)}
            onBackspace={(event) => removeEmpty(row, event)}
            onPaste={(event) => paste(row, event)}
          />
        </div>
      ))}
    </div>
  )
}
