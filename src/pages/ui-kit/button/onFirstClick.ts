import type { MouseEvent } from 'react'

/** For buttons that send something. Many people click everything twice, and the second click would send it again. */
export const onFirstClick = <Event extends MouseEvent>(listener: ((event: Event) => void) | undefined) =>
  listener && ((event: Event) => void (event.detail > 1 || listener(event)))
