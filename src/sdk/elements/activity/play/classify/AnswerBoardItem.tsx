/*
 * Draws one item for the answer board, as a panel's title or as an entry of its list. Both end in
 * the same choice: a formula is drawn at its own size and scaled down to its parent, while rich
 * text is laid out anew at a width worked out from the panel.
 */
import { useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { RichTextView } from '../../../../text-layer/RichTextView'
import type { ActivityItemModel } from '../../item/ActivityItemModel'
import { ItemFormula } from '../../item/view/ActivityItemText'
import { textOf } from '../slideItems'

/** Around the text of an item. */
const textInset = 26.6
const maxItemWidth = 400

interface AnswerBoardItemProps {
  item: ActivityItemModel
  panelWidth: number
}

/** The text of an item, or its formula, on the item's colour. */
export function AnswerBoardItem({ item, panelWidth }: AnswerBoardItemProps) {
  return (
    <div className="answer-item" style={{ background: item.data.getIn('background')?.color }}>
      <ItemContent item={item} panelWidth={panelWidth} />
    </div>
  )
}

interface PanelTitleProps extends Partial<AnswerBoardItemProps> {
  panelWidth: number
  isClassify: boolean
}

export function PanelTitle({ item, panelWidth, isClassify }: PanelTitleProps) {
  // A missing item counts as plain too if `isClassify` is set. Without it, a missing item leaves
  // the header empty.
  const isPlain = isClassify && !item?.ctrlElement.getFormula()
  return (
    <header className="answer-title">
      {isPlain && <span className="answer-title-text">{textOf(item)}</span>}
      {item && !isPlain && <ItemContent item={item} panelWidth={panelWidth} />}
    </header>
  )
}

function ItemContent({ item, panelWidth }: AnswerBoardItemProps) {
  if (item.ctrlElement.getFormula())
    return (
      <FitToParent>
        <ItemFormula model={item} />
      </FitToParent>
    )
  const richText = item.data.getIn('text')
  // A panel of 300 leaves 273.4 for the text, and one of 600 leaves 373.4, because of the upper
  // limit.
  const width = Math.min(panelWidth, maxItemWidth) - textInset
  return richText ? <RichTextView richText={richText} width={width} /> : null
}

/** Draws smaller what would not fit. */
function FitToParent({ children }: { children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null)
  const [scale, setScale] = useState(1)
  useLayoutEffect(() => {
    const fit = () => {
      const { offsetWidth, offsetHeight, parentElement } = box.current!
      if (!offsetWidth || !offsetHeight || !parentElement) return
      // A box of 400 x 100 in a parent of 200 x 100 gets min(0.5, 1, 1) = 0.5. The offset sizes
      // leave transforms out, so the scale set here doesn't change the next measurement.
      setScale(Math.min(parentElement.clientWidth / offsetWidth, parentElement.clientHeight / offsetHeight, 1))
    }
    const observer = new ResizeObserver(fit)
    observer.observe(box.current!)
    return () => observer.disconnect()
  }, [])
  return (
    <div ref={box} style={{ transform: `scale(${scale})` }}>
      {children}
    </div>
  )
}
