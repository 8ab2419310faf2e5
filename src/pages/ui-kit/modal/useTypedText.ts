import { useState } from 'react'

type TextField = HTMLInputElement | HTMLTextAreaElement

const isTextField = (element: Element): element is TextField =>
  element.matches('textarea, input:is([type=text], [type=password], [type=number], :not([type])):not([role=searchbox])')

/** Knows what the text fields of a dialog held when they were first entered. Searching writes nothing. */
export function useTypedText() {
  const [firstTexts] = useState(() => new Map<TextField, string>())
  return {
    remember(element: Element) {
      if (isTextField(element) && !firstTexts.has(element)) firstTexts.set(element, element.value)
    },
    isChanged: () => [...firstTexts].some(([field, text]) => field.isConnected && field.value !== text),
  }
}
