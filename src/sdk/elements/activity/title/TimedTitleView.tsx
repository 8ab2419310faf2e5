/*
 * Shows the editable title, bound to the theme field, above the time for each question, for the
 * two kinds of activity whose configurations both have a theme and an interval.
 */
import type { ActivityModel } from '../ActivityModel'
import { activityTitleTextOptions } from '../kinds/activityKinds'
import type { ChoiceActivityConfig, JudgeConfig } from '../records/activityRecords'
import { ActivityTitleText } from './ActivityTitleText'
import './activityTitle.css'

/** A choice or a judgement as it is edited: the title and the time for each question. */
export function TimedTitleView({ model }: { model: ActivityModel }) {
  // The interval is stored in milliseconds and shown in seconds, so 7000 appears as 7. The
  // configuration must be there, because it is taken apart without a check.
  const { interval } = model.data.getIn('config') as ChoiceActivityConfig | JudgeConfig
  return (
    <div className="activityCommonTitle">
      <div className="activity-edit-title orvu_images_activity_judge_edit_JudgeEditTitle">
        <ActivityTitleText model={model} field="theme" textOption={activityTitleTextOptions[0]} />
      </div>
      <div className="activity-sub-title orvu_images_activity_judge_edit_JudgeEditDifficulty">
        每题时间：{interval / 1000} 秒
      </div>
    </div>
  )
}
