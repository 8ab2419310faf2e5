/*
 * Tells which modifier keys an event holds, with the platform deciding which key is asked for.
 */
import { os } from './os'

type KeyState = Pick<KeyboardEvent | MouseEvent | TouchEvent, 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>

export const ctrlOrCommandKeydown = (event: KeyState) => (os.isMac ? event.metaKey : event.ctrlKey)

/** Held while dragging, it drags copies. */
export const ctrlOrOptionKeydown = (event: KeyState) => (os.isMac ? event.altKey : event.ctrlKey)

/**
 * Off the Mac both tests ask for Ctrl, so Alt alone gives false.
 */
export const ctrlOrCommandOrOptionKeydown = (event: KeyState) =>
  ctrlOrCommandKeydown(event) || ctrlOrOptionKeydown(event)

export const shiftKeydown = (event: KeyState) => event.shiftKey
