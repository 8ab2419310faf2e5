import { type HTMLAttributes, type MouseEvent, useEffect, useRef } from 'react'
import { joinClasses } from '@pages/ui-kit'
import { touches } from './dragRectangle'
import { RangeSelectStore } from './rangeSelectStore'

export interface RangeSelectItemProps extends HTMLAttributes<HTMLDivElement> {
  uKey: string
  /** The drawn rectangle has reached or left the item. */
  onEnter?: () => void
  onLeave?: () => void
  onCtrlClick?: () => void
  onShiftClick?: () => void
}

const targetMark = 'range-select-target'

/** What can be selected in the `RangeSelectArea` around it. */
export function RangeSelectItem(props: RangeSelectItemProps) {
  const { uKey: key, onEnter, onLeave, onCtrlClick, onShiftClick, className, children, ...others } = props
  const element = useRef<HTMLDivElement>(null)
  const pressed = useRef<MouseEvent>(undefined)
  const emit = (name: 'enter' | 'leave' | 'click' | 'ctrlClick' | 'shiftClick') =>
    RangeSelectStore.get().eventEmitter.emit(name, { key })

  const compare = useRef(() => {})
  const isEntered = useRef(false)
  useEffect(() => {
    compare.current = () => {
      const isInside = isInRectangle(element.current)
      if (isInside === isEntered.current) return
      if (isInside === undefined) isEntered.current = false
      else if (isInside) {
        isEntered.current = true
        onEnter?.()
        emit('enter')
      } else {
        isEntered.current = false
        emit('leave')
        onLeave?.()
      }
    }
  })
  useEffect(
    () =>
      RangeSelectStore.onChange(({ keys }) => {
        if (keys.includes('mouseAreaRect')) compare.current()
      }),
    [],
  )

  function press(event: MouseEvent) {
    if (event.button !== 0) return
    pressed.current = event
    event.stopPropagation()
  }

  function release(event: MouseEvent) {
    const start = pressed.current
    pressed.current = undefined
    const hasMoved = start?.clientX !== event.clientX || start.clientY !== event.clientY
    if (event.button !== 0 || hasMoved || !(event.target as Element).closest(`[${targetMark}=true]`)) return
    event.stopPropagation()
    if (event.ctrlKey) {
      onCtrlClick?.()
      emit('ctrlClick')
    } else if (event.shiftKey) {
      onShiftClick?.()
      emit('shiftClick')
    } else emit('click')
  }

  return (
    <div
      {...others}
      ref={element}
      className={joinClasses(targetMark, className)}
      {...{ [targetMark]: 'true' }}
      onMouseDownCapture={press}
      onMouseUpCapture={release}
    >
      {children}
    </div>
  )
}

/** Nothing while no rectangle is drawn. */
function isInRectangle(item: HTMLElement | null): boolean | undefined {
  const { startPosition, mouseAreaRect, getRootContainer } = RangeSelectStore.get()
  const container = getRootContainer()
  if (!startPosition.enable || !item || !container) return undefined
  const [inner, outer] = [item.getBoundingClientRect(), container.getBoundingClientRect()]
  const left = inner.left - outer.left + container.scrollLeft
  const top = inner.top - outer.top + container.scrollTop
  return touches({ left, top, width: inner.width, height: inner.height }, mouseAreaRect)
}
