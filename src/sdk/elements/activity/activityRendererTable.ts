/*
 * Maps each kind of activity to the views that draw it, for ActivityView to look up by the key of
 * the model. An entry with a transform plays in a frame and has a view for the editor and
 * thumbnails; one without has just a view that plays on the slide.
 */
import type { ComponentType } from 'react'
import type { ActivityModel } from './ActivityModel'
import { choiceFrameTransform } from './frame-play/choiceFrameTransform'
import type { FrameTransform } from './frame-play/frameData'
import { groupCompetitionFrameTransform } from './frame-play/groupCompetitionFrameTransform'
import { judgeFrameTransform } from './frame-play/judgeFrameTransform'
import type { ActivityType } from './kinds/activityKinds'
import { ClassifyPlayView } from './play/classify/ClassifyPlayView'
import { GapFillingPlayView } from './play/gap-filling/GapFillingPlayView'
import { TextMatchPlayView } from './play/text-match/TextMatchPlayView'
import { GroupCompetitionStageView } from './title/GroupCompetitionStageView'
import { TimedTitleView } from './title/TimedTitleView'

type ActivityKindView = ComponentType<{ model: ActivityModel }>

/** Either a page of its own plays the activity, or the slide. What there is to edit on the slide are its items. */
type ActivityRenderer =
  | { EditView: ActivityKindView; transform: FrameTransform }
  | { PlayView: ActivityKindView; transform?: undefined }

/**
 * The presence of the transform tells the two shapes apart, also for the type checker, so an entry
 * must not mix them. A kind left out here is drawn as nothing.
 */
export const activityRendererTable: Partial<Record<ActivityType, ActivityRenderer>> = {
  Choice: { EditView: TimedTitleView, transform: choiceFrameTransform },
  Judge: { EditView: TimedTitleView, transform: judgeFrameTransform },
  GroupCompetition: { EditView: GroupCompetitionStageView, transform: groupCompetitionFrameTransform },
  Classify: { PlayView: ClassifyPlayView },
  SuperClassify: { PlayView: ClassifyPlayView },
  GapFilling: { PlayView: GapFillingPlayView },
  TextMatch: { PlayView: TextMatchPlayView },
}
