/** What the parts of an activity have in common. An activity is one record of the slide beside its items. */

/** Stored as the activity's `key`. The last three are only known by name: they are kept, and not played here. */
export const ActivityType = {
  CLASSIFY: 'Classify',
  SUPERCLASSIFY: 'SuperClassify',
  TEXTMATCH: 'TextMatch',
  GapFilling: 'GapFilling',
  GROUPCOMPETITION: 'GroupCompetition',
  JUDGE: 'Judge',
  CHOICE: 'Choice',
  MEMORYCARD: 'MemoryCard',
  SORTING: 'Sorting',
  BALLSPELLING: 'BallSpelling',
} as const
export type ActivityType = (typeof ActivityType)[keyof typeof ActivityType]

/** How far playing has come. Only "PLAYING", "FINISH", "CORRECT" and "AFTER_CORRECT" are ever set. */
export const ActivityStatus = {
  PREPARE: 'PREPARE',
  READY: 'READY',
  TIMEOUT: 'TIMEOUT',
  PLAYING: 'PLAYING',
  PAUSE: 'PAUSE',
  /** Every material has its place. */
  FINISH: 'FINISH',
  /** A check found every answer right. */
  CORRECT: 'CORRECT',
  /** The success animation has ended. */
  AFTER_CORRECT: 'AFTER_CORRECT',
  ANSWER: 'ANSWER',
  HIDE: 'HIDE',
} as const
export type ActivityStatus = (typeof ActivityStatus)[keyof typeof ActivityStatus]

/** What a resource of the setting is for, and what an item is. */
export const ActivityResourceType = { Background: 'Background', Container: 'Container', Material: 'Material' } as const
export type ActivityResourceType = (typeof ActivityResourceType)[keyof typeof ActivityResourceType]

/** By the stored `resourceType`; some files have a number in it. */
export const ActivityItemKind: Readonly<Record<string, 'Container' | 'Material' | undefined>> = {
  Container: 'Container',
  Material: 'Material',
  1: 'Container',
  2: 'Material',
}

export const ActivityCheckStatus = {
  NOTCHECK: 'NOTCHECK',
  CHECKRIGHT: 'CHECKRIGHT',
  CHECKWRONG: 'CHECKWRONG',
} as const
export type ActivityCheckStatus = (typeof ActivityCheckStatus)[keyof typeof ActivityCheckStatus]

/** Of a group competition. The configuration stores the name, editors give the number. */
export enum ActivityDifficulty {
  Low,
  Medium,
  High,
}

export const ActivityFormulaType = { MathFormula: 'MathFormula', ChemicalFormula: 'ChemicalFormula' } as const
export type ActivityFormulaType = (typeof ActivityFormulaType)[keyof typeof ActivityFormulaType]

// Sizes. Px of the slide.

/** Size of a material in its small form, as part of the full one. */
export const materialScaleX = 0.78
export const materialScaleY = 0.78

/** Where a container of a text match takes its material. */
export const textMatchSlotWidth = 309
export const textMatchSlotHeight = 67
/** Skins give the place of the slot for pictures of another size. */
export const skinScale = 0.6680161943319838

/** Of the gaps in a text of `gapBaseFontSize`, by their level. */
export const gapSizes = [21.564, 97.657, 136.72, 175.78, 214.844].map((width) => ({ width, height: 46.017 }))
export const gapBaseFontSize = 40
/** For levels that there are no sizes for. */
export const defaultGapSizeIndex = 4

/** The title box: the first one for all kinds but group competitions, whose title has a size by its length. */
export const activityTitleTextOptions = [
  { width: 450, height: 145, padding: 10, sizeToContent: 2, fontSize: 42 },
  { width: 513.8 * 0.9, height: 84, padding: 12, sizeToContent: 2, fontSize: undefined },
] as const

/** By the index that property panels use. */
export const textVerticalAlignmentOrder = ['Top', 'Center', 'Bottom', 'Stretch'] as const
