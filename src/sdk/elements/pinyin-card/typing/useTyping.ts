/*
 * Holds the caret of a card and turns keys into changes of its text. `cursor` is undefined while
 * nobody types; `begin` sets it, and `end` clears it. Keys from the window and from the on-screen
 * keyboard meet in `handleInputUpdate`, which asks `typeKey` for the result and passes a changed
 * text to the controller.
 */
import { useEffect, useLayoutEffect, useState, type RefObject } from 'react'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { ctrlOrCommandKeydown } from '../../../kernel/utils/modifierKeys'
import type { PinyinCardModel } from '../PinyinCardModel'
import { typeKey } from './typeKey'

/** Takes the keys from when `begin` places the caret until Escape, or until something beside the words is pressed. */
export function useTyping({ data, ctrlElement }: PinyinCardModel, card: RefObject<HTMLElement>) {
  const [cursor, setCursor] = useState<number>()
  const isTyping = cursor !== undefined
  const begin = (place: number) => {
    // Input methods leave letters alone that don't go into a text field.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    setCursor(place)
  }
  const end = () => setCursor(undefined)

  // The cleanup also runs when the card is removed in the middle of typing, so `isEdit` doesn't
  // stay on.
  useLayoutEffect(() => {
    if (!isTyping) return undefined
    data.set('isEdit', true)
    return () => data.set('isEdit', false)
  }, [data, isTyping])

  const handleInputUpdate = (key: string) => {
    if (!isTyping) return
    const before = { text: data.getIn('tonePinyin'), cursor }
    const after = typeKey(before, key)
    // Arrow keys, and keys that write nothing, leave the text alone and don't reach the
    // controller.
    if (after.text !== before.text) ctrlElement.updateInputPinyin(before, after)
    setCursor(after.cursor)
  }

  // Bound anew after each render, because the handlers use the `cursor` of the render they come
  // from.
  useEffect(() => {
    if (!isTyping) return undefined
    const onKeyDown = (event: KeyboardEvent) => {
      if (!ctrlOrCommandKeydown(event)) {
        // The listener runs in the capture phase, so typed keys don't get to handlers further
        // down. Combinations with Ctrl or Command are let through.
        event.stopPropagation()
        if (event.key === 'Escape') end()
        else handleInputUpdate(event.key)
      } else if (event.code === 'KeyZ') {
        // The stage undoes the last letter first.
        setTimeout(() => setCursor(data.getIn('tonePinyin').length))
      }
    }
    const onPress = (event: Event) => {
      const target = event.target as Element
      // Presses on a word of this card or on the on-screen keyboard go on with the typing.
      const isOnWord = card.current!.contains(target) && target.closest('.orvu__pinyin-field')
      if (!isOnWord && !target.closest('.orvu-keyboard')) end()
    }
    return bindEvents(window, {
      keydown: { handler: onKeyDown, options: true },
      pointerdown: { handler: onPress, options: true },
      blur: { handler: end },
    })
  })

  return { cursor, begin, handleInputUpdate, end }
}
