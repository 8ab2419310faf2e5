import { forwardRef, type ReactElement, type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { type DrawOptions, drawRectangle } from './drawRectangle'
import styles from './RangeSelectArea.module.css'
import { RangeSelectStore } from './rangeSelectStore'
import {
  type RangeSelectHandle,
  type RangeSelections,
  type RangeSelectOptions,
  useRangeSelection,
} from './useRangeSelection'

export interface RangeSelectAreaProps<Item> extends RangeSelectOptions, Pick<DrawOptions, 'onStart' | 'onEnd'> {
  /** The items are measured against it, and the area stands in it. */
  container: () => HTMLElement | null
  /** Hears the pointer; the page when it isn't given. */
  root?: () => HTMLElement | null
  selections: RangeSelections<Item>
}

function Area<Item>(props: RangeSelectAreaProps<Item>, ref: Ref<RangeSelectHandle>) {
  const newest = useRef(props)
  useLayoutEffect(() => {
    newest.current = props
  })
  const selection = useRangeSelection(props, props.selections)
  useImperativeHandle(ref, () => selection, [selection])

  useEffect(() => {
    const { root: below } = RangeSelectStore.get()
    const own = { container: () => newest.current.container() }
    RangeSelectStore.set({ root: own })
    const stopDrawing = drawRectangle(newest.current.root?.() ?? document.body, () => newest.current)
    return () => {
      stopDrawing()
      if (RangeSelectStore.get().root === own) RangeSelectStore.set({ root: below })
    }
  }, [])

  useEffect(() => {
    const container = newest.current.container()
    if (!newest.current.clickOtherUnSelectAll || !container) return
    const unSelect = ({ target, button }: PointerEvent) => {
      if (target === container && button === 0) setTimeout(selection.unSelectAll)
    }
    container.addEventListener('pointerdown', unSelect)
    return () => container.removeEventListener('pointerdown', unSelect)
  }, [selection])

  return props.disabled ? null : <DrawnRectangle />
}

/** Lets the teacher select `RangeSelectItem`s of its container with the pointer and the keyboard. */
export const RangeSelectArea = forwardRef(Area) as <Item>(
  props: RangeSelectAreaProps<Item> & { ref?: Ref<RangeSelectHandle> },
) => ReactElement | null

function DrawnRectangle() {
  const box = RangeSelectStore(({ startPosition, mouseAreaRect }) => (startPosition.enable ? mouseAreaRect : undefined))
  if (!box || (box.width === 0 && box.height === 0)) return null
  return (
    <div className={styles.mouseAreaWrap} style={box}>
      <div className={styles.mouseArea} />
    </div>
  )
}
