import { memo, useEffect, useRef } from 'react'
import { useService } from '../../kernel/di/useService'
import { IEventService } from '../../kernel/ids/IEventService'
import { IStageService } from '../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import { useStageTool } from '../stage-tool/StageToolContext'
import { AutoSizedList, type AutoSizedListHandle } from './AutoSizedList'
import { useHtmlThumbnails, type ThumbnailEntry } from './thumbnailEntries'
import { ITEM_WIDTH, ThumbnailItem, WIDE } from './ThumbnailItem'

interface ThumbnailListProps {
  /** Counted from 1. */
  currentIndex: number
  show?: boolean
  count?: number
}

/** All slides above the pager. Closed it keeps its place, so it opens where it was. */
export function ThumbnailList({ currentIndex, show = false, count = 0 }: ThumbnailListProps) {
  const { serviceApi } = useStageTool()
  const stageService = useService(IStageService)
  const eventService = useService(IEventService)
  const entries = useHtmlThumbnails(serviceApi, show)
  const { width, height } = stageService.getSlideOriginSize()
  const isNarrow = width / height < WIDE

  const list = useRef<AutoSizedListHandle>(null)
  useEffect(() => {
    // Scrolling has the browser lay out the page, which every page turn would wait for.
    if (show) list.current?.scrollToItem(currentIndex - 1)
  }, [currentIndex, show])

  const go = (slideIndex: number) => {
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    serviceApi.goto(slideIndex)
    eventService.emit('slide.goto', { slideIndex, slideId: stageService.getSlideDataIdByIndex(slideIndex) })
  }

  return (
    <div className="orvu-thumbnail-list" style={{ visibility: show ? 'visible' : 'hidden' }}>
      <AutoSizedList ref={list} itemCount={Math.min(entries.length, count)} itemSize={isNarrow ? 97 : 75}>
        {(index) => (
          <ThumbnailListRow
            entry={entries[index]}
            index={index}
            isCurrent={index + 1 === currentIndex}
            height={isNarrow ? 88 : 66}
            onPick={go}
          />
        )}
      </AutoSizedList>
    </div>
  )
}

interface ThumbnailListRowProps {
  entry: ThumbnailEntry
  index: number
  isCurrent: boolean
  height: number
  onPick(index: number): void
}

const ThumbnailListRow = memo(
  function ThumbnailListRow({ entry, index, isCurrent, height, onPick }: ThumbnailListRowProps) {
    return (
      <div className="orvu-thumbnail-row">
        <span className="orvu-thumbnail-number">{index + 1}</span>
        <div
          className="orvu-thumbnail"
          aria-current={isCurrent ? 'page' : undefined}
          style={{ width: ITEM_WIDTH, height, borderColor: isCurrent ? '#36be5e' : 'transparent' }}
        >
          <ThumbnailItem entry={entry} onClick={() => onPick(index)} />
        </div>
      </div>
    )
  },
  (before, after) =>
    before.entry === after.entry && before.isCurrent === after.isCurrent && before.height === after.height,
)
