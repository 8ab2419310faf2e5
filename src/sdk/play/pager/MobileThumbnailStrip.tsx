import { useEffect, useRef } from 'react'
import { useStageTool } from '../stage-tool/StageToolContext'
import { useStageSize } from '../stage-tool/useStageSize'
import { AutoSizedList, type AutoSizedListHandle } from './AutoSizedList'
import { mobileSizes } from './mobileSizes'
import { useFetchedThumbnails } from './thumbnailEntries'
import { ThumbnailItem } from './ThumbnailItem'

interface MobileThumbnailStripProps {
  /** Counted from 1. */
  currentIndex: number
  show?: boolean
  direction: 'horizontal' | 'vertical'
  onClick(slideIndex: number): void
}

export function MobileThumbnailStrip({ currentIndex, show = false, direction, onClick }: MobileThumbnailStripProps) {
  const { serviceApi } = useStageTool()
  const entries = useFetchedThumbnails(serviceApi, show)
  const { width, height } = mobileSizes(useStageSize()).thumbnail
  const isHorizontal = direction === 'horizontal'

  const list = useRef<AutoSizedListHandle>(null)
  useEffect(() => list.current?.scrollToItem(currentIndex - 1), [currentIndex, entries])

  return (
    <div style={{ width: '100%', height: isHorizontal ? height + 8 : '100%', overflow: 'hidden' }}>
      <AutoSizedList
        ref={list}
        direction={direction}
        itemCount={entries.length}
        itemSize={isHorizontal ? width * 1.068 : height + 0.13 * width}
      >
        {(index) => (
          <div
            className={`slide-show-item ${index + 1 === currentIndex ? 'active' : ''}`}
            style={{ width: isHorizontal ? width : '100%', height }}
            onTouchStartCapture={() => onClick(index)}
            onMouseDownCapture={() => onClick(index)}
          >
            <div className="slide-show-item-inner">
              <div
                className="slide-show-item-index"
                style={{
                  width: width * (isHorizontal ? 0.25 : 0.273),
                  height: isHorizontal ? 0.28 * height : undefined,
                  fontSize: 0.24 * height,
                  lineHeight: isHorizontal ? `${0.28 * height}px` : 1,
                }}
              >
                {index + 1}
              </div>
              <div className="slide-show-item-img">
                <ThumbnailItem entry={entries[index]} />
              </div>
            </div>
          </div>
        )}
      </AutoSizedList>
    </div>
  )
}
