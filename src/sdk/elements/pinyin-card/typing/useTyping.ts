import { useEffect, useLayoutEffect, useState, type RefObject } from 'react'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { ctrlOrCommandKeydown } from '../../../kernel/utils/modifierKeys'
import type { PinyinCardModel } from '../PinyinCardModel'
import { typeKey } from './typeKey'

/**
 * Takes the keys from the time when `begin` places the caret until something else is pressed. No text field has the
 * focus then, so that input methods leave the letters alone.
 */
export function useTyping({ data, ctrlElement }: PinyinCardModel, card: RefObject<HTMLElement>) {
  const [cursor, setCursor] = useState<number>()
  const isTyping = cursor !== undefined
  const end = () => setCursor(undefined)

  useLayoutEffect(() => {
    if (!isTyping) return undefined
    data.set('isEdit', true)
    return () => data.set('isEdit', false)
  }, [data, isTyping])

  const press = (key: string) => {
    if (!isTyping) return
    const before = { text: data.getIn('tonePinyin'), cursor }
    const after = typeKey(before, key)
    if (after.text !== before.text) ctrlElement.write(before, after)
    setCursor(after.cursor)
  }

  useEffect(() => {
    if (!isTyping) return undefined
    const onKeyDown = (event: KeyboardEvent) => {
      if (!ctrlOrCommandKeydown(event)) {
        event.stopPropagation()
        event.preventDefault()
        press(event.key)
      } else if (event.code === 'KeyZ') {
        // The stage undoes the last letter first.
        setTimeout(() => setCursor(data.getIn('tonePinyin').length))
      }
    }
    const onPress = ({ target }: Event) => {
      const field = (target as Element).closest('.orvu__pinyin-field, .orvu-keyboard')
      if (!field || (field.matches('.orvu__pinyin-field') && !card.current!.contains(field))) end()
    }
    return bindEvents(window, {
      keydown: { handler: onKeyDown, options: true },
      pointerdown: { handler: onPress, options: true },
      blur: { handler: end },
    })
  })

  return { cursor, begin: setCursor, press, end }
}
