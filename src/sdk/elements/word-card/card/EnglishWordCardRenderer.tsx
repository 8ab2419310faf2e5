/*
 * Draws a word card and keeps its size in step with its content. The content is laid out unscaled,
 * a ResizeObserver measures it, and the controller gets the new size, which comes back through the
 * model as width and height. Header widths are measured from the DOM on demand and passed along as
 * functions. A copy of the card draws the same model but neither measures nor loads anything, so
 * that it can't change the model.
 */
import { useEffect, useLayoutEffect, useRef, type RefObject } from 'react'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import { useCanEditContent } from '../content/useCanEditContent'
import { useEndOfEditing } from '../content/useEndOfEditing'
import { WordCardLayoutContext } from '../content/WordCardLayoutContext'
import { WordContent } from '../content/WordContent'
import { WordContentTabs } from '../content/WordContentTabs'
import { WordHeading } from '../content/WordHeading'
import { CollapseIcon, ExpandIcon, PageIcon } from '../../elementIcons'
import './englishWordCard.css'
import type { EnglishWordCardModel } from './EnglishWordCardModel'
import { WordCardFooter } from './WordCardFooter'

interface CardProps {
  model: EnglishWordCardModel
}

/** Room around the content. */
const MARGIN = { width: 40, height: 20 }

/** The card is laid out in its own size and drawn larger or smaller as a whole. */
export function EnglishWordCardRenderer({ model }: CardProps) {
  const isCopy = useIsCopy()
  const canEdit = useCanEditContent()
  const endEditing = useEndOfEditing(model)
  const header = useRef<HTMLElement>(null)
  const content = useRef<HTMLDivElement>(null)
  useCardSize(model, header, content)
  useEffect(() => {
    // Not awaited: the card is drawn at once, and whatever the controller finds out later reaches
    // it through the model.
    if (!isCopy) void model.ctrlElement.initPronounceSource()
  }, [model, isCopy])

  // Width and height include the scaling, so the layout size is the quotient. A card of width 800
  // with ratio 2 is laid out 400 wide, and the transform draws it at 800 again.
  const { width, height, scaleRatio } = model.data.getSome(['width', 'height', 'scaleRatio'])
  return (
    <div
      className={isCopy ? 'orvu__word-card copy' : 'orvu__word-card'}
      style={{ width: width / scaleRatio, height: height / scaleRatio, transform: `scale(${scaleRatio})` }}
    >
      <header ref={header} onMouseDown={endEditing}>
        <WordCardHeader model={model} headerWidth={() => widthOf(header)} />
      </header>
      <WordContentTabs model={model} />
      <div className={`content ${model.ctrlElement.getContentType()}`} onMouseDown={endEditing}>
        <div ref={content} className="content-box">
          <WordCardLayoutContext.Provider value={{ getHeaderWidth: () => widthOf(header) }}>
            <WordContent model={model} />
          </WordCardLayoutContext.Provider>
        </div>
      </div>
      {canEdit && <WordCardFooter model={model} />}
    </div>
  )
}

/**
 * `headerWidth` is a function because the width has to be measured at the moment of the click, not
 * during rendering, when the header may not be mounted yet.
 */
function WordCardHeader({ model, headerWidth }: CardProps & { headerWidth(): number }) {
  const { ctrlElement, data } = model
  const canEdit = useCanEditContent()
  const isCollapsed = data.getIn('isCollapsed')
  return (
    <>
      <div className="word">
        <WordHeading model={model} />
      </div>
      <div className="actions">
        <button
          type="button"
          className={canEdit ? 'open-page named' : 'open-page'}
          title="详情页"
          data-orvu-cursor="pointer"
          onClick={() => void ctrlElement.addVocabularyPage()}
        >
          <PageIcon width={20} height={20} />
          {canEdit && '详情页'}
        </button>
        <button
          type="button"
          className="toggle"
          title={isCollapsed ? '展开' : '收起'}
          aria-expanded={!isCollapsed}
          data-orvu-cursor="pointer"
          onClick={() => ctrlElement.toggleCollapse(headerWidth())}
        >
          {isCollapsed ? <ExpandIcon width={16} height={16} /> : <CollapseIcon width={16} height={16} />}
        </button>
      </div>
    </>
  )
}

/** How wide the parts of the header are. Between them is room that the card may take back. */
function widthOf({ current: header }: RefObject<HTMLElement | null>): number {
  // Parts of 200 and 120 give 320, whatever the gap between them. Without a header the sum is 0.
  // `offsetWidth` ignores the CSS transform, so the result is in unscaled units.
  return [...(header?.children ?? [])].reduce((sum, part) => sum + (part as HTMLElement).offsetWidth, 0)
}

/** The card is as large as what it shows. */
function useCardSize(
  model: EnglishWordCardModel,
  header: RefObject<HTMLElement | null>,
  content: RefObject<HTMLDivElement | null>,
) {
  const isCopy = useIsCopy()
  const { ctrlElement, data } = model
  const isCollapsed = data.getIn('isCollapsed')
  // A layout effect runs after the header has changed in the DOM and before the browser paints, so
  // the new width can be measured without first showing the card in the wrong size.
  useLayoutEffect(() => {
    if (!isCopy) ctrlElement.resetCollapsedSize(widthOf(header))
  }, [ctrlElement, header, isCollapsed, isCopy])

  useEffect(() => {
    if (isCopy) return undefined
    const box = content.current!
    // Content of 360 by 300 gives a card of 400 by 320. These are unscaled sizes, and the ratio is
    // not applied here.
    const observer = new ResizeObserver(() => {
      const { offsetWidth: width, offsetHeight: height } = box
      // A hidden card has no size.
      if (width > 0 || height > 0)
        ctrlElement.setSize({ width: width + MARGIN.width, height: height + MARGIN.height }, widthOf(header))
    })
    // Observing also reports the size once at the start, which replaces the provisional size that
    // a new card is created with.
    observer.observe(box)
    return () => observer.disconnect()
  }, [ctrlElement, header, content, isCopy])
}
