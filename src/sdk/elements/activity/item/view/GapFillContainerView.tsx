import { useLayoutEffect, useMemo, useRef } from 'react'
import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'
import { useIsCopy } from '../../../../core/element-view/useIsCopy'
import type { ActivityItemModel } from '../ActivityItemModel'
import { ActivityItemText } from './ActivityItemText'
import { ActivityItemView } from './ActivityItemView'
import { transformGapText } from './gapText'

/** The text of a gap filling, always as high as its lines at least. While playing it tells where its gaps are. */
export function GapFillContainerView({ model }: { model: ActivityItemModel }) {
  const { data, ctrlElement } = model
  const isPlaying = !useService(IConfigService).isEditMode()
  const isCopy = useIsCopy()
  const box = useRef<HTMLDivElement>(null)
  const text = data.getIn('text')
  const richText = useMemo(() => text && transformGapText(text), [text])

  // The text is laid out on its own: its blanks are found, and get their looks, past React.
  const followGaps = () => {
    if (!isPlaying || isCopy) return
    const areas = data.getIn('hotAreaList')
    const gaps = [...box.current!.querySelectorAll<HTMLElement>('.gap')]
    const hotAreaList = gaps.map((gap, index) => ({ ...placeInItem(gap), className: areas[index]?.className ?? '' }))
    gaps.forEach((gap, index) => (gap.className = `gap ${hotAreaList[index].className}`))
    ctrlElement.setHotAreaList(hotAreaList)
  }
  useLayoutEffect(followGaps)

  const handleDraw = (textHeight: number) => {
    if (!isPlaying && !isCopy && textHeight > data.get('height')) data.merge({ height: textHeight })
    // The first time, the text is there before the box is.
    if (box.current) followGaps()
  }
  return (
    <div ref={box} className={`gapFill ${data.get('className')}`}>
      <ActivityItemView model={model}>
        <ActivityItemText model={model} richText={richText} onDraw={handleDraw} />
      </ActivityItemView>
    </div>
  )
}

function placeInItem(gap: HTMLElement) {
  let [x, y] = [0, 0]
  let element: HTMLElement | null = gap
  while (element && !element.classList.contains('activity-item-text')) {
    x += element.offsetLeft
    y += element.offsetTop
    element = element.offsetParent as HTMLElement | null
  }
  return { x, y, width: gap.offsetWidth, height: gap.offsetHeight }
}
