/*
 * Connects the shared on-screen keyboard to a card: keys go to `onPress`, closing to `onClose`.
 * The keyboard is rendered in edit mode too, but only outside it is it placed beside the card.
 */
import { useEffect, useRef } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { KeyboardRenderer, type KeyboardHandle } from '../../keyboard/KeyboardRenderer'
import { showKeyboardBeside } from '../../keyboard/showKeyboardBeside'
import type { PinyinCardData } from '../PinyinCardModel'

interface PinyinSoftKeyboardProps {
  data: PinyinCardData
  onPress(key: string): void
  onClose(): void
}

/** For lessons, in which the teacher stands at the board. It has letters and spaces only. */
export function PinyinSoftKeyboard({ data, onPress, onClose }: PinyinSoftKeyboardProps) {
  const isLesson = !useService(IConfigService).isEditMode()
  const keyboard = useRef<KeyboardHandle>(null)
  useEffect(() => {
    const place = data.getSome(['x', 'y', 'width', 'height'])
    if (isLesson)
      showKeyboardBeside(place, keyboard.current!, { capital: { enable: false }, punctuation: { enable: false } })
  }, [data, isLesson])
  // Without a dependency list, this runs after each render. `onPress` knows the caret of its own
  // render, so an older one would type at an old place.
  useEffect(() => {
    keyboard.current!.setClickCB(({ key }) => onPress(key))
    keyboard.current!.setCloseCB(onClose)
  })
  return <KeyboardRenderer ref={keyboard} />
}
