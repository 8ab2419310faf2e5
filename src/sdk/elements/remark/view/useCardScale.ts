import { useLayoutEffect, useRef, useState } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { RemarkModel } from '../RemarkModel'

/** How much larger than its texts make it a card is drawn. A new card starts without scaling. */
export function useCardScale({ data, ctrlElement }: RemarkModel, isNew = false) {
  const card = useRef<HTMLDivElement>(null)
  const [naturalSize, setNaturalSize] = useState<Size>()
  const { title, content, width, height } = data.stateData
  const scale = naturalSize ? { x: width / naturalSize.width, y: height / naturalSize.height } : { x: 1, y: 1 }

  const measure = () => {
    const { offsetWidth, offsetHeight } = card.current!
    const size = { width: offsetWidth, height: offsetHeight }
    setNaturalSize(size)
    return size
  }
  const takeSize = (size: Size) =>
    ctrlElement.takeSizeOfTexts({ width: size.width * scale.x, height: size.height * scale.y })

  useLayoutEffect(() => {
    const size = measure()
    if (isNew && !naturalSize) takeSize(size)
    // Between edits the texts change by undo and redo only, which bring the size of the element along.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [title, content])

  return {
    card,
    scale,
    /** Has the element grow and shrink with a text that was edited. */
    followText: () => takeSize(measure()),
  }
}
