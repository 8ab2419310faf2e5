import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { Link } from '../../../save-info/links/links'
import type { FontFamily } from '../../../save-info/text/FontFamilyParser'
import type { RichText } from '../../../text-layer/RichText'
import type {
  ActivityDifficulty,
  ActivityFormulaType,
  ActivityResourceType,
  ActivityType,
} from '../kinds/activityKinds'

/** A colour, a gradient or a picture. */
export type Brush = SaveRecord

/** A formula in place of a text. */
export interface FormulaContent extends SaveRecord {
  _type: ActivityFormulaType
  mathML: string
  foreground: { _type: 'ColorBrush'; color: string }
}

/** The one activity of a slide. It is stored beside the slide's elements, under the name "Activity". */
export interface ActivityRecord extends SaveRecord {
  _type: 'Activity'
  /** That of its setting. */
  id?: string
  key?: ActivityType
  isPlayAudio?: boolean
  config?: ActivityConfig
  activitySetting?: ActivitySetting
  /** The stored configuration of a kind that nobody reads. */
  _unknownConfig?: unknown
}

/**
 * What there is to find out. Each id is the stored id of the item on the slide that shows the container or material.
 */
export type ActivityConfig =
  | ClassifyConfig
  | GapFillingConfig
  | TextMatchConfig
  | GroupCompetitionConfig
  | JudgeConfig
  | ChoiceActivityConfig

export interface ClassifyConfig {
  _type: 'ClassifyConfig'
  classifies: Classify[]
  classifyActivityMode?: 'Classical' | 'Fighting'
}

/** A category, with the materials that belong to it. */
export interface Classify {
  _type: 'Classify'
  id: string
  name: string
  items: ClassifyItem[]
}

export interface ClassifyItem {
  _type: 'ClassifyItem'
  id: string
  name: string
}

export interface GapFillingConfig {
  _type: 'GapFillingConfig'
  stem: Stem
  /** Answers that belong nowhere. */
  invalidItems: FillingItem[]
}

/** The text with the gaps. */
export interface Stem {
  _type: 'Stem'
  id: string
  paragraphs: Paragraph[]
}

export interface Paragraph {
  _type: 'Paragraph'
  contents: (PlainContent | FillingContent)[]
}

export interface PlainContent {
  _type: 'PlainContent'
  text: string
}

/** A gap. */
export interface FillingContent {
  _type: 'FillingContent'
  items: FillingItem[]
  /** Gaps of one number may swap their answers. */
  tieNumber?: number
}

export interface FillingItem {
  _type: 'FillingItem'
  name: string
  id: string
}

export interface TextMatchConfig {
  _type: 'TextMatchConfig'
  matchItems: TextMatchItem[]
}

export interface TextMatchItem {
  _type: 'TextMatchItem'
  /** Of the container. */
  id: string
  text?: string
  /** Of the material. */
  matchId?: string
  matchText: string
  /** A material that belongs nowhere. Both ids are its own. */
  isInvalid: boolean
}

export interface GroupCompetitionConfig {
  _type: 'GroupCompetitionConfig'
  /** The title. */
  interactiveTheme: string
  difficulty?: keyof typeof ActivityDifficulty
  items: GroupCompetitionItem[]
}

export interface GroupCompetitionItem {
  _type: 'GroupCompetitionItem'
  id: string
  isCorrect: boolean
  text: string
}

export interface JudgeConfig {
  _type: 'JudgeConfig'
  /** For each statement, ms. */
  interval: number
  /** The title. */
  theme: string
  judgeItems: JudgeItem[]
  _unknownFields?: SaveRecord
}

/** A statement. */
export interface JudgeItem {
  _type: 'JudgeItem'
  answer: boolean
  text: string
  contents?: FormulaContent[]
}

export interface ChoiceActivityConfig {
  _type: 'ChoiceActivityConfig'
  choiceQuestions: ChoiceQuestion[]
  /** For each question, ms. */
  interval: number
  /** The title. */
  theme: string
  _unknownFields?: SaveRecord
}

export interface ChoiceQuestion {
  _type: 'ChoiceQuestion'
  optionItems: OptionItem[]
  title?: RichText
}

export interface OptionItem {
  _type: 'OptionItem'
  answer: boolean
  option?: RichText
}

/** The look of an activity. */
export interface ActivitySetting extends SaveRecord {
  _type?: 'ActivitySetting'
  id?: string
  /** The theme's number where its id has none. */
  index?: number
  key?: ActivityType
  thumbnail?: string
  resources?: ActivityResourceItem[]
  name?: string
  /** Resources and timings of certain kinds; kept for the programs that draw them. */
  extensions?: SaveRecord[]
}

export interface ActivityResourceItem extends SaveRecord {
  _type: 'ActivityResourceItem'
  /** Items name the resource that they show by it. */
  id: string
  type?: ActivityResourceType
  content?: ActivityResourceContent
  source?: Link
  path?: string
  fill?: Brush
  stroke?: Brush
  hotspotInfo?: { _type: 'HotspotInfo'; relativeOffset: number }
  judgeRole?: JudgeRole
  extensions?: SaveRecord[]
}

/** How texts on a resource look. */
export interface ActivityResourceContent {
  _type: 'ActivityResourceContent'
  fontSize: number
  foreground?: Brush
  fontFamily?: FontFamily
  stroke?: Brush
  verticalAlignment?: string
  horizontalAlignment?: string
  verticalOffset: number
  horizontalOffset: number
}

/** A player. */
export interface JudgeRole {
  _type: 'JudgeRole'
  name?: string
  headImage?: SaveRecord
  runResources: SaveRecord[]
  winResources: SaveRecord[]
  lostResources: SaveRecord[]
  attackResources: SaveRecord[]
  beAttackedResources: SaveRecord[]
}
