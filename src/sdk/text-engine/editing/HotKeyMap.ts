/*
 * Turns a key event into the editing command it stands for: undo and redo as yes or no, the rest
 * as a type, or undefined where the key means nothing here. The lookups read the modifiers first,
 * then find the key in the table those lead to. The platform enters through two helpers, one
 * giving Command on the Mac and Ctrl elsewhere, the other letting Ctrl count only off the Mac. No
 * function here changes the text or consumes the event.
 */
import { engineOs } from '../values/engineOs'
import { CaretMoveType } from '../values/enums'
import type { DeleteType } from './DeleteOperator'
import { SelectionType } from './SelectOperator'

export type StyleOperation = 'ToggleBold' | 'ToggleItalic' | 'ToggleUnderline'

/** What the tests read of a key event. */
export type KeyPress = Pick<KeyboardEvent, 'key' | 'code' | 'shiftKey' | 'ctrlKey' | 'altKey' | 'metaKey'>

/** Which key does what. Linux goes by the Windows keys. */
export const HotKeyMap = {
  isUndo: (event: KeyPress): boolean => event.code === 'KeyZ' && !event.shiftKey && hasCommand(event),
  isRedo: (event: KeyPress): boolean =>
    (event.code === 'KeyY' || (event.code === 'KeyZ' && event.shiftKey)) && hasCommand(event),

  getDeleteType(event: KeyPress): DeleteType | undefined {
    const { key, ctrlKey, altKey, metaKey } = event
    const isBackspace = key === 'Backspace'
    if (!isBackspace && key !== 'Delete') return undefined
    if (!ctrlKey && !altKey && !metaKey) return isBackspace ? 'BackSpaceByChar' : 'DeleteByChar'
    // Alt alone means a word on every platform, Ctrl only off the Mac. On the Mac, Ctrl+Backspace
    // falls through to the last line and gives undefined.
    if ((altKey && !ctrlKey && !metaKey) || hasWindowsCtrl(event)) {
      return isBackspace ? 'BackSpaceByWord' : 'DeleteByWord'
    }
    return isBackspace && metaKey && !ctrlKey && !altKey ? 'isBackSpaceToLineStart' : undefined
  },

  getSelectionType(event: KeyPress): SelectionType | undefined {
    const { key, code, shiftKey, ctrlKey, altKey, metaKey } = event
    // Asked before Shift, which the other selection keys need and this one does not.
    if (code === 'KeyA' && hasCommand(event)) return SelectionType.SelectAll
    if (!shiftKey) return undefined

    if (!metaKey) {
      if (!ctrlKey && !altKey) return selectionKeys.alone[key]
      const isSideways = key === 'ArrowLeft' || key === 'ArrowRight'
      // On the Mac, Ctrl without Alt selects nothing sideways: Ctrl+Shift+ArrowLeft gives
      // undefined there, while Ctrl+Shift+ArrowUp still gives SelectByCtrlShiftUp.
      return !isSideways || altKey || hasWindowsCtrl(event) ? selectionKeys.withCtrlOrAlt[key] : undefined
    }
    const isUpright = code === 'ArrowUp' || code === 'ArrowDown'
    // Up and down put up with Ctrl or Alt beside Command, the other keys do not.
    return isUpright || (!ctrlKey && !altKey) ? selectionKeys.withMeta[code] : undefined
  },

  getCaretMoveType(event: KeyPress): CaretMoveType | undefined {
    const { code, shiftKey, ctrlKey, altKey, metaKey } = event
    if (shiftKey) return undefined
    if (!ctrlKey && !altKey && !metaKey) return moveKeys.alone[code]
    const isByWord = (altKey && !ctrlKey) || (hasWindowsCtrl(event) && !altKey)
    // The first table that has the key wins: Command+Alt+ArrowLeft is LeftByWord, not LineStart.
    // Ctrl+Home off the Mac is missing from byWord, has no Command and ends as DocumentStart.
    return (isByWord && moveKeys.byWord[code]) || (metaKey && moveKeys.withMeta[code]) || moveKeys.withAny[code]
  },

  getStyleChangeType(event: KeyPress): StyleOperation | undefined {
    const { code, shiftKey, altKey, metaKey } = event
    return !shiftKey && !altKey && (metaKey || hasWindowsCtrl(event)) ? styleKeys[code] : undefined
  },
}

/**
 * The constants from here on may stand below the map because its functions read them only when
 * called. Reading one while the map is being built would throw.
 */
const hasCommand = ({ ctrlKey, metaKey }: KeyPress) => (engineOs.isMac ? metaKey : ctrlKey)

/** Some keys take Ctrl where there is no Command key. */
const hasWindowsCtrl = ({ ctrlKey }: KeyPress) => ctrlKey && !engineOs.isMac

type Keys<Meaning> = Partial<Record<string, Meaning>>

const selectionKeys: Record<'alone' | 'withCtrlOrAlt' | 'withMeta', Keys<SelectionType>> = {
  alone: {
    ArrowLeft: SelectionType.SelectByShiftLeft,
    ArrowRight: SelectionType.SelectByShiftRight,
    ArrowUp: SelectionType.SelectUpByLine,
    ArrowDown: SelectionType.SelectDownByLine,
    Home: SelectionType.SelectToLineStart,
    End: SelectionType.SelectToLineEnd,
  },
  withCtrlOrAlt: {
    ArrowLeft: SelectionType.SelectByCtrlShiftLeft,
    ArrowRight: SelectionType.SelectByCtrlShiftRight,
    ArrowUp: SelectionType.SelectByCtrlShiftUp,
    ArrowDown: SelectionType.SelectByCtrlShiftDown,
    Home: SelectionType.SelectToDocumentStart,
    End: SelectionType.SelectToDocumentEnd,
  },
  withMeta: {
    ArrowLeft: SelectionType.SelectToLineStart,
    ArrowRight: SelectionType.SelectToLineEnd,
    ArrowUp: SelectionType.SelectToDocumentStart,
    ArrowDown: SelectionType.SelectToDocumentEnd,
  },
}

const moveKeys: Record<'alone' | 'byWord' | 'withMeta' | 'withAny', Keys<CaretMoveType>> = {
  alone: {
    ArrowLeft: CaretMoveType.Left,
    ArrowRight: CaretMoveType.Right,
    ArrowUp: CaretMoveType.Up,
    ArrowDown: CaretMoveType.Down,
    Home: CaretMoveType.LineStart,
    End: CaretMoveType.LineEnd,
  },
  byWord: { ArrowLeft: CaretMoveType.LeftByWord, ArrowRight: CaretMoveType.RightByWord },
  withMeta: {
    ArrowLeft: CaretMoveType.LineStart,
    ArrowRight: CaretMoveType.LineEnd,
    ArrowUp: CaretMoveType.DocumentStart,
    ArrowDown: CaretMoveType.DocumentEnd,
  },
  withAny: { Home: CaretMoveType.DocumentStart, End: CaretMoveType.DocumentEnd },
}

/**
 * Goes by `code`, the place of the key, so neither the keyboard layout nor Caps Lock matters.
 */
const styleKeys: Keys<StyleOperation> = { KeyB: 'ToggleBold', KeyI: 'ToggleItalic', KeyU: 'ToggleUnderline' }
