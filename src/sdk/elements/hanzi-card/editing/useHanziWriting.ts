/*
 * Turns keys, typed text and pasted text into new lists of cells. The functions of writing compute
 * the next cells and cursor from the current ones, and reRender puts them into the model and moves
 * the caret that useCaret keeps. Characters are looked up first, which takes time: the result goes
 * into the cells as they were before the lookup, so isLookingUp holds back other typing and
 * deleting until then.
 */
import { useEffect, useRef, type KeyboardEvent, type RefObject } from 'react'
import { ctrlOrCommandKeydown } from '../../../kernel/utils/modifierKeys'
import type { HanziCardModel } from '../HanziCardModel'
import { hanziEventBus } from '../hanziEventBus'
import { hanziLogger } from '../hanziLogger'
import { getHanziInfo } from '../lookup/getHanziInfo'
import { isBlankInput, keepHanzi } from '../lookup/hanziText'
import type { ShowToast } from '../view/useHanziToast'
import type { CellInputProps } from './HanziCellInput'
import { useCaret } from './useCaret'
import {
  cursorToLeft,
  cursorToRight,
  deleteCurrHanziItem,
  handleBackspace,
  hasRoomForCell,
  handleSpace,
  insertHanzi,
  roomFor,
  type HanziCursor,
  type Writing,
} from './writing'

interface HanziWritingOptions {
  model: HanziCardModel
  card: RefObject<HTMLElement>
  showToast: ShowToast
  /** Before the cells change. */
  onRewrite(): void
}

/**
 * Writes what is typed and pasted into the cells, each time as one undo step. Gives what the cell with the caret needs,
 * and nothing while nobody writes.
 */
export function useHanziWriting({
  model,
  card,
  showToast,
  onRewrite,
}: HanziWritingOptions): CellInputProps | undefined {
  const { caret, moveTo, remove } = useCaret(model, card)
  const isLookingUp = useRef(false)

  const reRender = (writing: Writing) => {
    onRewrite()
    // The cells go first, because moveTo checks the model for a character in the target cell. With
    // the old list, a cursor of [1, 1] in a cell just filled would fall back to [1, 0].
    model.ctrlElement.updateHanziList([...writing.cells])
    moveTo(writing.cursor)
  }

  const lookUpAndInsert = async (writing: Writing, text: string) => {
    const characters = [...text]
    const room = roomFor(writing)
    // With room for two, three characters bring the toast and the first two still go in. With no
    // room there is only the toast.
    if (characters.length > room) showToast('max_number')
    if (room < 1) return
    isLookingUp.current = true
    try {
      reRender(insertHanzi(writing, await getHanziInfo(characters.slice(0, room).join(''))))
    } catch (error) {
      hanziLogger().error(`The characters "${text}" could not be looked up. Type them again.`, error)
    } finally {
      isLookingUp.current = false
    }
  }

  /** Replaces a selected character. What comes during a lookup is dropped. */
  const handleInput = (text: string) => {
    if (!caret || isLookingUp.current) return
    const { cursor, isSelected } = caret
    const cells = model.data.get('hanziList')
    // The deletion stays in this local value until reRender. Replacing a selected character is
    // therefore one update of the model, and a failed lookup leaves the old character in place.
    const writing = isSelected ? deleteCurrHanziItem({ cells, cursor }) : { cells, cursor }
    const characters = keepHanzi(text)
    if (characters) void lookUpAndInsert(writing, characters)
    else if (!isBlankInput(text)) showToast('please_input_hanzi')
    else if (isSelected) reRender(writing)
    else if (hasRoomForCell(writing)) reRender(handleSpace(writing))
    else showToast('max_number')
  }

  // Without a dependency list this subscribes anew after each render, so a paste meets the current
  // caret and not that of an earlier render. A text without characters is ignored here, with no
  // toast.
  useEffect(() => {
    if (!caret) return undefined
    const pasting = hanziEventBus.onHanziCustomPaste((text) => {
      if (keepHanzi(text)) handleInput(text)
    })
    return () => pasting.dispose()
  })

  const onKeyDown = (event: KeyboardEvent) => {
    // These keys are for the input method.
    if (!caret || event.nativeEvent.isComposing) return
    const { cursor, isSelected } = caret
    const cells = model.data.get('hanziList')
    const writing = { cells, cursor }
    const turnTo = (next: HanziCursor) => {
      event.preventDefault()
      // Shift selects only while the caret stays in its cell: from [2, 0], Shift+ArrowRight goes
      // to [2, 1] and selects the character. Pressed again, it moves on to cell 3, if there is
      // one, and the selection ends.
      moveTo(next, event.shiftKey && !isSelected && next[0] === cursor[0])
    }
    const key = ctrlOrCommandKeydown(event) ? `Ctrl+${event.key.toLowerCase()}` : event.key
    switch (key) {
      case 'Escape':
        // The next one is for the stage.
        event.stopPropagation()
        remove()
        break
      case 'ArrowLeft':
        turnTo(cursorToLeft(writing))
        break
      case 'ArrowRight':
        turnTo(cursorToRight(writing))
        break
      case 'Backspace': {
        const shorter = isSelected ? deleteCurrHanziItem(writing) : handleBackspace(writing)
        // At the very beginning handleBackspace returns the same object, which tells that there is
        // nothing to update.
        if (shorter !== writing && !isLookingUp.current) reRender(shorter)
        break
      }
      case 'Ctrl+a':
        event.preventDefault()
        moveTo(cursor, true)
        break
      case 'Ctrl+c':
        // caretAt selects only cells that have a character, so there is a text to copy.
        if (isSelected) void navigator.clipboard.writeText(cells[cursor[0]].hanzi)
        break
      case 'Ctrl+z':
        // Only the slide's history undoes what was written, and it takes no keys from text fields.
        event.preventDefault()
        remove()
        // The copy takes its key and modifiers from the original event, but its target is the
        // document and not a text field.
        document.dispatchEvent(new KeyboardEvent('keydown', event.nativeEvent))
        break
    }
  }

  return caret && { caret, onWrite: handleInput, onLeave: remove, onKeyDown }
}
