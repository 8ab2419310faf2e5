/*
 * Keeps one toast at a time for a card and clears it after SHOWN_MS. Whether it lies over the card
 * is settled when showToast runs, from the card's y at that moment.
 */
import { useEffect, useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { HanziCardModel } from '../HanziCardModel'

type ToastKey = 'audio_miss' | 'please_input_hanzi' | 'max_number'
export type ShowToast = (key: ToastKey) => void

interface Toast {
  key: ToastKey
  /** There is no room for it above the card. */
  isOverCard: boolean
}

const SHOWN_MS = 1500
/** On the screen. */
const ROOM_ABOVE = { width: 0, height: 65 }

export function useHanziToast({ data }: HanziCardModel) {
  const slideService = useService(ISlideService)
  const [toast, setToast] = useState<Toast>()
  useEffect(() => {
    // Each showToast call stores a new object, so repeating a key also restarts the full 1500 ms.
    const timer = setTimeout(() => setToast(undefined), SHOWN_MS)
    return () => clearTimeout(timer)
  }, [toast])
  const showToast: ShowToast = (key) =>
    setToast({ key, isOverCard: data.get('y') < slideService.getSizeInSlide(ROOM_ABOVE).height })
  return { toast, showToast }
}
