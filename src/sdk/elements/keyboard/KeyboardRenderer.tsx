/*
 * Draws the keyboard into the document body and lets its owner steer it through the ref handle.
 * The handle's show, hide and setXY write one state object, which decides what is rendered; the
 * owner's callbacks live in a ref beside it. Key presses first adjust the keyboard where needed
 * and then go to the owner as clicks. Dragging the title bar feeds the same x and y that the owner
 * sets.
 */
import { isFunction, pickBy } from 'lodash-es'
import { forwardRef, useImperativeHandle, useRef, useState, type PointerEvent, type SyntheticEvent } from 'react'
import { createPortal } from 'react-dom'
import { FontIcon } from '../../icons/FontIcon'
import type { Point } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { II18ner } from '../../kernel/ids/II18ner'
import { IStageService } from '../../kernel/ids/IStageService'
import './Keyboard.css'
import { KeyboardButton } from './KeyboardButton'
import {
  PUNCTUATION_KEY_CODE,
  punctuationKeys,
  SHIFT_KEY_CODE,
  type KeyboardClick,
  type PunctuationType,
} from './keyboardKeys'
import { getKeyBoardXY, keepKeyboardInReach, keyboardSize } from './keyboardPlace'
import { KeyboardRows } from './KeyboardRows'

export interface KeyboardOptions extends Partial<Point> {
  capital?: { enable?: boolean; isCapital?: boolean }
  punctuation?: { enable?: boolean; type?: PunctuationType; isShow?: boolean }
  isShowEnter?: boolean
}

/** What the element that the keyboard writes into does with it. Points are in page pixels. */
export interface KeyboardHandle {
  /** Hears every key. */
  setClickCB(callback: (click: KeyboardClick) => void): void
  /** The user has closed the keyboard. */
  setCloseCB(callback: () => void): void
  /** Anything on the keyboard was pressed. The focus stays where it is. */
  setKeyboardMouseDownCB(callback: () => void): void
  show(options?: KeyboardOptions): void
  hide(): void
  setXY(x: number, y: number): void
  getKeyBoardXY: typeof getKeyBoardXY
  /** Nothing while it is hidden. */
  readonly el: HTMLElement | null
}

/**
 * The state before the first show. The defaults in show repeat these values, because show replaces
 * the whole state and takes nothing over from an earlier opening.
 */
const hidden = {
  isShow: false,
  x: 0,
  y: 0,
  canShift: true,
  isCapital: false,
  hasPunctuation: true,
  punctuationType: 'cn' as PunctuationType,
  isShowPunctuation: false,
  isShowEnter: false,
}

/** A keyboard that floats above the page, for elements that take text while playing. It only tells which key it was. */
export const KeyboardRenderer = forwardRef<KeyboardHandle, { model?: unknown }>(function KeyboardRenderer(_props, ref) {
  const texts = useService(II18ner)
  const stageService = useService(IStageService)
  const [state, setState] = useState(hidden)
  // Merges into the newest state, so several changes made before a render add up instead of
  // overwriting each other.
  const change = (changes: Partial<typeof hidden>) => setState((current) => ({ ...current, ...changes }))
  // Held in a ref so that replacing a callback causes no render and handlers look up the current
  // one when they run. The empty functions let keys be pressed before the owner has set anything.
  const callbacks = useRef({ click: (_click: KeyboardClick) => {}, close() {}, press() {} })
  /** Element types that are loaded at run time may hand in anything. What is no function leaves the old one. */
  const setCallback = (changed: Partial<typeof callbacks.current>) =>
    Object.assign(callbacks.current, pickBy(changed, isFunction))
  const box = useRef<HTMLDivElement>(null)

  useImperativeHandle(ref, () => ({
    setClickCB: (click) => void setCallback({ click }),
    setCloseCB: (close) => void setCallback({ close }),
    setKeyboardMouseDownCB: (press) => void setCallback({ press }),
    show: ({ x = 0, y = 0, capital = {}, punctuation = {}, isShowEnter = false } = {}) =>
      setState({
        isShow: true,
        x,
        y,
        canShift: capital.enable ?? true,
        isCapital: capital.isCapital ?? false,
        hasPunctuation: punctuation.enable ?? true,
        punctuationType: punctuation.type ?? 'cn',
        isShowPunctuation: punctuation.isShow ?? false,
        isShowEnter,
      }),
    // Leaves the close callback alone: the owner hears only of a close by the button.
    hide: () => change({ isShow: false }),
    setXY: (x, y) => change({ x, y }),
    getKeyBoardXY,
    // Read at each access, since the box leaves the page while the keyboard is hidden and a new
    // one comes with the next show.
    get el() {
      return box.current
    },
  }))

  const drag = useDrag(box, change)
  // Must stay below all hooks, as their number may not differ between hidden and shown renders.
  if (!state.isShow) return null

  const { isShowPunctuation, punctuationType } = state
  const width = isShowPunctuation ? keyboardSize.widthWithPunctuation : keyboardSize.width
  // Only the drawn corner is limited; the state keeps what was asked for. With x = -500 and a
  // width of 642, left becomes -321 while state.x stays -500.
  const { x: left, y: top } = keepKeyboardInReach(state, width, stageService.getSize())

  // Shift and punctuation switch the keyboard and are still reported, with an empty key, so owners
  // must not take each click for text.
  const press = (click: KeyboardClick) => {
    if (click.keyCode === SHIFT_KEY_CODE) change({ isCapital: !state.isCapital })
    if (click.keyCode === PUNCTUATION_KEY_CODE) change({ isShowPunctuation: !isShowPunctuation })
    callbacks.current.click(click)
  }
  const close = () => {
    callbacks.current.close()
    change({ isShow: false })
  }

  return createPortal(
    <div
      ref={box}
      className="orvu-keyboard"
      style={{ left, top, width, height: keyboardSize.height }}
      onMouseDownCapture={(event) => {
        // The text that is being edited keeps the focus.
        event.preventDefault()
        // Runs in the capture phase, so it is reached even where a handler further in stops the
        // event.
        callbacks.current.press()
      }}
      {...keptFromElement}
    >
      <div className="orvu-keyboard-title" {...drag}>
        {texts.formatMessage('keyboard:keyboard')}
        <button
          type="button"
          className="orvu-icon orvu-keyboard-close"
          tabIndex={-1}
          aria-label="关闭"
          onPointerDown={(event) => event.stopPropagation()}
          onClick={close}
        >
          <FontIcon name="tool-close-32" />
        </button>
      </div>
      <div className="orvu-keyboard-content">
        <KeyboardRows {...state} onPress={press} />
        {isShowPunctuation && (
          <div className="orvu-keyboard-punctuation">
            {punctuationKeys.map((key) => (
              <KeyboardButton
                key={key.en}
                fontSize={key.fontSize}
                repeats
                onPress={() => callbacks.current.click({ key: key[punctuationType], keyCode: key.keyCode })}
              >
                {key[punctuationType]}
              </KeyboardButton>
            ))}
          </div>
        )}
      </div>
    </div>,
    document.body,
  )
})

const stop = (event: SyntheticEvent) => event.stopPropagation()
/** React takes what happens here up to the element that owns the keyboard. */
const keptFromElement = { onClick: stop, onMouseDown: stop, onMouseUp: stop, onPointerDown: stop, onTouchStart: stop }

/** The keyboard follows a pointer that holds its title bar. */
function useDrag(box: React.RefObject<HTMLElement>, moveTo: (corner: Point) => void) {
  // Distance from the box's drawn corner to the pointer; undefined when nothing is dragged.
  // Gripped at clientX 130 with the box at 100, it holds 30, so a move to 180 puts x at 150.
  const grip = useRef<Point>()
  return {
    onPointerDown({ currentTarget, pointerId, clientX, clientY }: PointerEvent<HTMLElement>) {
      // Measured on the page rather than taken from the state, whose corner may lie beyond the
      // limits.
      const { left, top } = box.current!.getBoundingClientRect()
      grip.current = { x: clientX - left, y: clientY - top }
      // Capture keeps the moves coming to the title bar when the pointer leaves it, and losing it
      // ends the drag after a release or a cancel alike.
      currentTarget.setPointerCapture(pointerId)
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      if (grip.current) moveTo({ x: clientX - grip.current.x, y: clientY - grip.current.y })
    },
    onLostPointerCapture() {
      grip.current = undefined
    },
  }
}
