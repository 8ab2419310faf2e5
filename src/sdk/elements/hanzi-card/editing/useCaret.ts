/*
 * Keeps the caret of one card as React state: undefined while nobody writes, otherwise a cell, a
 * side and whether the character is selected. A double click or double tap creates it, presses and
 * drags only move one that exists, and remove clears it. Whether it exists is mirrored into isEdit
 * of the model, and the listeners that move it are bound just as long.
 */
import { useCallback, useEffect, useLayoutEffect, useState, type RefObject } from 'react'
import { useService } from '../../../kernel/di/useService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { imitateDblClick } from '../../../kernel/utils/imitateDblClick'
import { os } from '../../../kernel/utils/os'
import type { HanziCardModel } from '../HanziCardModel'
import { hanziEventBus } from '../hanziEventBus'
import { hitTestHanziCell } from './hitTestHanziCell'
import type { HanziCursor } from './writing'

export interface Caret {
  cursor: HanziCursor
  /** Of the cell with the caret. */
  isSelected: boolean
}

const PRESS = os.isMobile ? 'touchstart' : 'mousedown'
/** Dragging this far over a character selects it. */
const SELECTING_PX = 40

/** A double click on a character begins writing there. */
export function useCaret({ id, data }: HanziCardModel, card: RefObject<HTMLElement>) {
  const selection = useService(ISelectionService)
  // A new card waits for its characters.
  const [caret, setCaret] = useState<Caret | undefined>(() =>
    data.getIn('firstAdd') ? { cursor: [0, 0], isSelected: false } : undefined,
  )
  const isWriting = Boolean(caret)
  // The initial state above has read firstAdd by now. Clearing it keeps a card that is mounted
  // again from opening with a caret.
  useLayoutEffect(() => data.set('firstAdd', false), [data])
  useLayoutEffect(() => {
    data.set('isEdit', isWriting)
    // Runs on unmount too, so a card that goes away during writing doesn't stay marked as edited.
    return () => data.set('isEdit', false)
  }, [data, isWriting])

  const caretAt = useCallback(
    ([cell, side]: HanziCursor, isSelected = false): Caret => {
      // The list is read at the time of the move. A press on the right half of an empty cell 2
      // asks for [2, 1] and gets [2, 0], without a selection.
      const hasCharacter = Boolean(data.get('hanziList')[cell]?.hanzi)
      return { cursor: [cell, hasCharacter ? side : 0], isSelected: isSelected && hasCharacter }
    },
    [data],
  )
  /** Of a caret that is still there. */
  const moveTo = useCallback(
    (cursor: HanziCursor, isSelected?: boolean) => setCaret((current) => current && caretAt(cursor, isSelected)),
    [caretAt],
  )
  const remove = useCallback(() => setCaret(undefined), [])

  useEffect(() => {
    const node = card.current!
    const begin = (event: MouseEvent | TouchEvent) => {
      const hit = hitTestHanziCell(node, event)
      if (hit) setCaret(caretAt(hit, true))
    }
    if (!os.isMobile) return bindEvents(node, { dblclick: { handler: begin } })
    const onDoubleTap = imitateDblClick(begin, { isPreventDefault: true, isStopPropagation: true })
    const onTap = (event: TouchEvent) => {
      // Taps count towards a double tap only if the card is selected already.
      if (selection.getSelectedElementIds().includes(id)) onDoubleTap(event)
    }
    return bindEvents(node, { touchstart: { handler: onTap, options: { capture: true, passive: false } } })
  }, [card, id, caretAt, selection])

  useEffect(() => {
    if (!isWriting) return undefined
    const node = card.current!
    let press: { x: number; cursor: HanziCursor } | undefined
    const onPress = (event: MouseEvent | TouchEvent) => {
      const cursor = hitTestHanziCell(node, event)
      if (!cursor) return
      // The caret keeps the focus, and the card stays where it is.
      event.preventDefault()
      event.stopPropagation()
      // Other mouse buttons are kept from the stage as well, but neither move the caret nor start
      // a drag.
      if ('button' in event && event.button !== 0) return
      moveTo(cursor)
      // Touch events have no clientX of their own, so only a mouse can select by dragging.
      if ('clientX' in event) press = { x: event.clientX, cursor }
    }
    const onMove = ({ clientX }: MouseEvent) => {
      // Pressed at x 100, the character is selected from 141 on and no longer at 130. The caret
      // stays in the pressed cell wherever the pointer goes.
      if (press) moveTo(press.cursor, Math.abs(clientX - press.x) > SELECTING_PX)
    }
    const onRelease = () => {
      press = undefined
    }
    const unbindCard = bindEvents(node, { [PRESS]: { handler: onPress, options: { passive: false } } })
    // On the window, so that a drag goes on and ends outside the card too.
    const unbindWindow = bindEvents(window, {
      mousemove: { handler: onMove },
      mouseup: { handler: onRelease },
    })
    const lists = hanziEventBus.onShowPinyinList(remove)
    return () => {
      unbindCard()
      unbindWindow()
      lists.dispose()
    }
  }, [card, isWriting, moveTo, remove])

  return { caret, moveTo, remove }
}
