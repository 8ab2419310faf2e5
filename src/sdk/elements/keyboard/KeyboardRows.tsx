/*
 * Lays out the key rows and turns each press into a click record. Capitals, the enter key and the
 * two switch keys follow from the props; the component holds no state, so a changed case shows
 * only once its parent renders it again.
 */
import { FontIcon } from '../../icons/FontIcon'
import { useService } from '../../kernel/di/useService'
import { II18ner } from '../../kernel/ids/II18ner'
import { KeyboardButton } from './KeyboardButton'
import {
  enterKey,
  keyRows,
  PUNCTUATION_KEY_CODE,
  SHIFT_KEY_CODE,
  type KeyboardClick,
  type KeyboardKey,
} from './keyboardKeys'

interface KeyboardRowsProps {
  isCapital: boolean
  canShift: boolean
  isShowPunctuation: boolean
  hasPunctuation: boolean
  isShowEnter: boolean
  onPress(click: KeyboardClick): void
}

/** Letters, and the keys that go with them. */
export function KeyboardRows({ isCapital, isShowEnter, onPress, ...switches }: KeyboardRowsProps) {
  const texts = useService(II18ner)
  // Puts enter at the end of the last row, beside the space key, in new arrays because keyRows is
  // shared by all keyboards.
  const rows = isShowEnter ? [...keyRows.slice(0, -1), [...keyRows.at(-1)!, enterKey]] : keyRows
  // The length check spares "Backspace", which must reach the owner unchanged: "Q" becomes "q",
  // "Backspace" stays.
  const writtenBy = ({ text }: KeyboardKey) => (text.length === 1 && !isCapital ? text.toLowerCase() : text)
  // Also tells which keys must not repeat, since holding one would flip its switch back and forth.
  const switchKeys = new Map([
    [SHIFT_KEY_CODE, { isDisabled: !switches.canShift, isPressed: isCapital }],
    [PUNCTUATION_KEY_CODE, { isDisabled: !switches.hasPunctuation, isPressed: switches.isShowPunctuation }],
  ])
  return (
    <div className="orvu-keyboard-rows">
      {rows.map((keys) => (
        <div key={keys[0].keyCode} className="orvu-keyboard-line">
          {keys.map((key) => {
            const { keyCode, icon, label, width, fontSize } = key
            const face = label ? texts.formatMessage(`keyboard:${label}`) : writtenBy(key)
            return (
              <KeyboardButton
                key={keyCode}
                {...{ width, fontSize }}
                {...switchKeys.get(keyCode)}
                repeats={!switchKeys.has(keyCode)}
                onPress={() => onPress({ key: writtenBy(key), keyCode })}
              >
                {icon ? <FontIcon name={icon} /> : face}
                {keyCode === PUNCTUATION_KEY_CODE && <FontIcon name="sort-down" />}
              </KeyboardButton>
            )
          })}
        </div>
      ))}
    </div>
  )
}
