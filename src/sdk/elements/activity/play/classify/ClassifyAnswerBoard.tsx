/*
 * Covers the slide with one panel for each category, and offers to play again. The ids come from
 * the configuration, while the items are looked up on the slide, so the board shows them as they
 * are there now. For the key `Classify` the entries are the slide's own elements; for another key
 * they are drawn from the item's data.
 */
import { containerHOC as ElementContainer } from '../../../../kernel/container/containerHOC'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import type { ActivityModel } from '../../ActivityModel'
import type { Classify } from '../../records/activityRecords'
import { ResetButton } from '../ActivityPlayButtons'
import { findItem, findItems } from '../slideItems'
import { AnswerBoardItem, PanelTitle } from './AnswerBoardItem'
import './ClassifyAnswerBoard.css'

interface ClassifyAnswerBoardProps {
  activity: ActivityModel
  categories: readonly Classify[]
  onReset(): void
}

/** Ends the game: every category with what belongs to it. */
export function ClassifyAnswerBoard({ activity, categories, onReset }: ClassifyAnswerBoardProps) {
  const slideId = activity.ctrlElement.getSlideId()
  // The other kind shows texts alone.
  const isClassify = activity.data.get('key') === 'Classify'
  // Needed as a number, since texts are laid out to it before they are drawn.
  const panelWidth = panelWidthOf(serviceAccessor.slideService.getSize(slideId).width, categories.length)
  return (
    <>
      <div className="act-mask" />
      <div className="answer-board Classify-board">
        <div className="panel-wrap">
          {categories.map(({ id, items }) => (
            <section key={id} className={`classify-panel panel ${isClassify ? 'isClassify' : ''}`}>
              <PanelTitle item={findItem(id, slideId)} isClassify={isClassify} panelWidth={panelWidth} />
              <div className="answer-list">
                {findItems(
                  items.map((item) => item.id),
                  slideId,
                ).map((item) =>
                  isClassify ? (
                    <ElementContainer key={item.id} id={item.id} isPure />
                  ) : (
                    <AnswerBoardItem key={item.id} item={item} panelWidth={panelWidth} />
                  ),
                )}
              </div>
            </section>
          ))}
        </div>
        <ResetButton onClick={onReset} />
      </div>
    </>
  )
}

/**
 * Lies between panels, so three of them have two gaps. On a slide 1280 wide each gets (1216 - 28)
 * / 3 = 396.
 */
const gap = 14

/** The panels share the width of the slide. */
const panelWidthOf = (slideWidth: number, count: number) => (0.95 * slideWidth - gap * (count - 1)) / count
