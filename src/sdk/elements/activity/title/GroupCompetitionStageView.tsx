/*
 * Draws the score boxes, title, time and pause button of a group competition for editing. The time
 * is worked out from the difficulty and the number of items in the model's configuration, and the
 * title is left to the shared editable title, bound to interactiveTheme.
 */
import type { ActivityModel } from '../ActivityModel'
import { formatActivityTime } from '../activityText'
import { activityTitleTextOptions } from '../kinds/activityKinds'
import type { GroupCompetitionConfig } from '../records/activityRecords'
import { ActivityTitleText } from './ActivityTitleText'
import './activityTitle.css'

/** How long an item falls, and how long after the one before it, ms. */
const timings = {
  Low: { dropTime: 11000, dropInterval: 2750 },
  Medium: { dropTime: 9000, dropInterval: 2250 },
  High: { dropTime: 7000, dropInterval: 1750 },
}
/**
 * The time flashes strictly below this: at High, two items take 8750 ms and flash, three take
 * 10500 ms and do not.
 */
const hurryMs = 10000

/**
 * The last item starts after all the intervals before it and then falls for its full time. Four
 * items at High take 7000 + 3 * 1750 = 12250 ms. A difficulty that is absent or not in the table
 * counts as Low.
 */
function totalTimeOf({ difficulty = 'Low', items }: GroupCompetitionConfig): number {
  const { dropTime, dropInterval } = timings[difficulty] ?? timings.Low
  return dropTime + (items.length - 1) * dropInterval
}

/** The stage of a group competition as it is edited. */
export function GroupCompetitionStageView({ model }: { model: ActivityModel }) {
  const totalTime = totalTimeOf(model.data.getIn('config') as GroupCompetitionConfig)
  return (
    <div className="activity-groupCompetition">
      <div className="group-competition-stage">
        <div className="score-box">
          <Score />
          <Score />
        </div>
        <div className="groupCompetition orvu_images_activity_GroupCompetition_Title">
          <ActivityTitleText model={model} field="interactiveTheme" textOption={activityTitleTextOptions[1]} />
          <div className="bottom">
            <span className={`activity-text time ${totalTime < hurryMs ? 'flash' : ''}`}>
              {formatActivityTime(totalTime)}
            </span>
            <span className="pause-btn orvu_images_activity_Pause" />
          </div>
        </div>
      </div>
    </div>
  )
}

/**
 * The score is a fixed 0, since this view takes no points from the model.
 */
function Score() {
  return (
    <div className="score-item orvu_images_activity_competition_score">
      <span className="score">0</span>
    </div>
  )
}
