import {
  forwardRef,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  type CSSProperties,
  type ReactNode,
} from 'react'

interface AutoSizedListProps {
  itemCount: number
  /** The height of a row, or the width in a horizontal list. */
  itemSize: number
  direction?: 'vertical' | 'horizontal'
  style?: CSSProperties
  children(index: number): ReactNode
}

export interface AutoSizedListHandle {
  scrollToItem(index: number): void
}

/** Rows beyond the edges, so that scrolling shows no gaps. */
const SPARE_ROWS = 2

/** Fills its container and holds only those rows in the page that can be seen. */
export const AutoSizedList = forwardRef<AutoSizedListHandle, AutoSizedListProps>(function AutoSizedList(
  { itemCount, itemSize, direction = 'vertical', style, children },
  handle,
) {
  const isVertical = direction === 'vertical'
  const box = useRef<HTMLDivElement>(null)
  const [{ offset, length }, setView] = useState({ offset: 0, length: 0 })

  const measure = () => {
    const { scrollTop, scrollLeft, clientHeight, clientWidth } = box.current!
    setView({ offset: isVertical ? scrollTop : scrollLeft, length: isVertical ? clientHeight : clientWidth })
  }
  useLayoutEffect(() => {
    const observer = new ResizeObserver(measure)
    observer.observe(box.current!)
    return () => observer.disconnect()
    // The direction of a list never changes.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])

  useImperativeHandle(
    handle,
    () => ({
      scrollToItem(index) {
        const { clientHeight, clientWidth, scrollTop, scrollLeft } = box.current!
        const [start, size] = isVertical ? [scrollTop, clientHeight] : [scrollLeft, clientWidth]
        const target = Math.min(Math.max(start, (index + 1) * itemSize - size), index * itemSize)
        if (target !== start) box.current!.scrollTo(isVertical ? { top: target } : { left: target })
      },
    }),
    [isVertical, itemSize],
  )

  const first = Math.max(Math.floor(offset / itemSize) - SPARE_ROWS, 0)
  const end = Math.min(Math.ceil((offset + length) / itemSize) + SPARE_ROWS, itemCount)
  const total = itemCount * itemSize
  return (
    <div ref={box} style={{ width: '100%', height: '100%', overflow: 'auto', ...style }} onScroll={measure}>
      <div
        style={{
          position: 'relative',
          [isVertical ? 'height' : 'width']: total,
          [isVertical ? 'width' : 'height']: '100%',
        }}
      >
        {Array.from({ length: Math.max(end - first, 0) }, (_, row) => {
          const index = first + row
          const place = isVertical
            ? { top: index * itemSize, width: '100%', height: itemSize }
            : { left: index * itemSize, width: itemSize, height: '100%' }
          return (
            <div key={index} style={{ position: 'absolute', ...place }}>
              {children(index)}
            </div>
          )
        })}
      </div>
    </div>
  )
})
