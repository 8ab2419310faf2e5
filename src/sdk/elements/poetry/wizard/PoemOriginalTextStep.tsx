/*
 * Lets the teacher write the original in rows of fields, two halves a row for verse and one
 * paragraph a row for prose, with introductions of work and poet above. Each key, paste or loss of
 * focus becomes an edit from `poemRows` that `setRows` applies to the newest rows. Edits that move
 * the caret go through `changeAndFocus`, which draws the new rows before it looks for the field by
 * its number.
 */
import type { ClipboardEvent, KeyboardEvent } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { ChineseField } from './ChineseField'
import { IntroductionField } from './IntroductionField'
import type { PoemStepProps } from './PoemInfoStep'
import { addRow, joinWithRowAbove, pasteProse, removeRow, spreadVerse, writePart, type PoemRows } from './poemRows'
import { useFocusField } from './useFocusField'
import { linesOf, onlyChinese, punctuate } from './writtenText'

/**
 * Placeholders by row and then by part. Rows beyond these have none.
 */
const examples = {
  verse: [
    ['春眠不觉晓，', '处处闻啼鸟。'],
    ['夜来风雨声，', '花落知多少。'],
  ],
  prose: [['范例：山不在高，有仙则名。'], ['水不在深，有龙则灵。'], ['斯是陋室，惟吾德馨。']],
}

export const chineseOnlyMessage = '请输入中文字符'

type Field = HTMLInputElement | HTMLTextAreaElement

interface PoemOriginalTextStepProps extends PoemStepProps {
  /**
   * Called on each write, also when nothing was refused, so that an earlier message goes away.
   */
  onError(text: string): void
}

export function PoemOriginalTextStep({ poem, onChange, onError }: PoemOriginalTextStepProps) {
  const { title, author, worksIntroduction, authorIntroduction, isVerse, rows } = poem
  const { container, focusField, changeAndFocus } = useFocusField()
  // Turns a row and part into a field's number: with two parts, row 2 part 1 is field 5, counted
  // from 0.
  const partsInRow = rows[0].length
  // The edit gets the rows as they are when it runs, not those of this rendering. Otherwise the
  // punctuation added on leaving a field could be undone by the edit that moved the caret.
  const setRows = (edit: (rows: PoemRows) => PoemRows) => onChange((current) => ({ rows: edit(current.rows) }))

  const write = (row: number, part: number, text: string, typed: string) => {
    // A difference means that characters of the input were not taken.
    onError(text === typed ? '' : chineseOnlyMessage)
    setRows((current) => writePart(current, row, part, text))
  }
  // The first half of a verse is closed with a comma, all else with a full stop: 一 and 二 become 一，
  // and 二。 Empty and already closed texts stay as they are.
  const leave = (row: number, part: number) =>
    setRows((current) =>
      writePart(current, row, part, punctuate(current[row][part], isVerse && part === 0 ? '，' : '。')),
    )
  // The caret goes to the first field of the row above. For row 0 the number is negative, no field
  // is found, and the caret isn't moved.
  const remove = (row: number) =>
    changeAndFocus(() => setRows((current) => removeRow(current, row)), (row - 1) * partsInRow)

  const joinAbove = (row: number, event: KeyboardEvent<Field>) => {
    const { selectionStart, selectionEnd, value } = event.currentTarget
    // Backspace keeps its usual meaning in verse, inside a text and while something is selected.
    if (isVerse || selectionStart !== 0 || selectionEnd !== 0) return
    // The three rows that a poem starts with stay, so an empty paragraph goes only when there are
    // more.
    if (!value && rows.length > 3) {
      // The browser would otherwise carry out its own Backspace in the field that has just got the
      // focus.
      event.preventDefault()
      remove(row)
    } else if (value && row > 0) {
      event.preventDefault()
      // The caret lands on the seam, which is the length of the upper text before joining: 一。 and
      // 二 become 一。二 with the caret at 2.
      changeAndFocus(() => setRows((current) => joinWithRowAbove(current, row)), row - 1, rows[row - 1][0].length)
    }
  }
  const paste = (row: number, part: number, event: ClipboardEvent<Field>) => {
    const pasted = event.clipboardData.getData('text/plain')
    if (isVerse) {
      const text = onlyChinese(pasted).replaceAll(/[\r\n]/g, '')
      // Without a sign that ends a clause there is nothing to spread, and the browser pastes into
      // the field as usual.
      if (!/[，。？！；]/.test(text)) return
      const { value, selectionStart, selectionEnd } = event.currentTarget
      // The pasted text replaces the selection, as a usual paste would. If the field tells no
      // selection, it goes to the end.
      const whole = value.slice(0, selectionStart ?? value.length) + text + value.slice(selectionEnd ?? value.length)
      // The whole text is put into one half first and then divided anew with all the others:
      // 一，二！三，四。 pasted into an empty poem fills two rows.
      setRows((current) => spreadVerse(writePart(current, row, part, whole)))
    } else {
      const lines = linesOf(pasted)
      // A single line is left to the browser, which puts it at the caret.
      if (lines.length < 2) return
      setRows((current) => pasteProse(current, row, lines))
    }
    event.preventDefault()
  }
  // Enter focuses the next field by number. Since focusing the last row adds another, writing can
  // go on without a pause until `MAX_ROWS` is reached, where `addRow` returns the rows unchanged.
  return (
    <>
      <h3>基本信息</h3>
      <IntroductionField
        name={title}
        placeholder="请填写诗词百科"
        value={worksIntroduction}
        onChange={(text) => onChange({ worksIntroduction: text })}
      />
      <IntroductionField
        name={author}
        placeholder="请填写诗人百科"
        value={authorIntroduction}
        onChange={(text) => onChange({ authorIntroduction: text })}
      />
      <h3>正文内容</h3>
      <div className="written" ref={container}>
        {rows.map((parts, row) => (
          // oxlint-disable-next-line react/no-array-index-key
          <div className="row" key={row}>
            {parts.map((text, part) => (
              <ChineseField
                // oxlint-disable-next-line react/no-array-index-key
                key={part}
                label={isVerse ? `第${row + 1}行${part === 0 ? '上' : '下'}句` : `第${row + 1}段`}
                isGrowing={!isVerse}
                value={text}
                placeholder={examples[isVerse ? 'verse' : 'prose'][row]?.[part]}
                onWrite={(written, typed) => write(row, part, written, typed)}
                // An empty row always follows the one that is written.
                onFocus={() => row === rows.length - 1 && setRows(addRow)}
                onLeave={() => leave(row, part)}
                onEnter={() => focusField(row * partsInRow + part + 1)}
                onBackspace={(event) => joinAbove(row, event)}
                onPaste={(event) => paste(row, part, event)}
              />
            ))}
            {row < rows.length - 1 && (
              <button type="button" aria-label="删除这一行" onClick={() => remove(row)}>
                <img src={sdkAssets.orvu_images_poetry_btn_Close_gray} width={16} height={16} alt="" />
              </button>
            )}
          </div>
        ))}
      </div>
    </>
  )
}
