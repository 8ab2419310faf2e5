import type { MouseEvent } from 'react'

/**
 * For buttons that start or end something. Hasty hands click twice, and the second click would send it again, take it
 * back, or answer the question that has just appeared under the mouse.
 */
export const onFirstClick = <Event extends MouseEvent>(listener: ((event: Event) => void) | undefined) =>
  listener && ((event: Event) => void (event.detail > 1 || listener(event)))
