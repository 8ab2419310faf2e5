import { useEffect, useLayoutEffect, useRef } from 'react'

declare global {
  interface Window {
    /** Called by the desktop process when the user closes the window. Without it the window closes. */
    answerCloseRequest?: () => void
  }
}

/** What closing means to the parts of this page, the latest last. */
const answers: { current: () => void }[] = []

/** From now on this page decides. Where no part of it has an answer, the window stays. */
export function answerCloseRequests() {
  window.answerCloseRequest = () => answers.at(-1)?.current()
}

/**
 * Alt+F4, the task bar and whatever else closes a window do the same as the cross: what the part that was drawn last
 * says here. Nothing: another part answers.
 */
export function useCloseRequest(answer: (() => void) | undefined) {
  const latest = useRef(() => {})
  useLayoutEffect(() => void (latest.current = () => answer?.()))
  const hasAnswer = answer !== undefined
  useEffect(() => {
    if (!hasAnswer) return
    answers.push(latest)
    return () => void answers.splice(answers.indexOf(latest), 1)
  }, [hasAnswer])
}
