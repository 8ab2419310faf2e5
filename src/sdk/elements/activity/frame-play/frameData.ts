import { uuid } from '../../../kernel/utils/uuid'
import type { ActivityModel } from '../ActivityModel'
import { readFormulaRecord, type TextOrFormula } from '../activityText'
import type { ActivityTemplate } from '../kinds/activityTemplates'
import { getThemeIndex } from '../kinds/activityThemes'
import type { FormulaContent } from '../records/activityRecords'

/** What activity pages read. Tables, lists and variables are found by the ids of the template. */
export interface FrameData {
  tables?: Record<string, { data: FrameRow[] }>
  lists?: Record<string, { data: unknown[] }>
  variables?: Record<string, { val: string | number }>
  themeIndex: number
  mute: 0 | 1
}

/** A formula is MathML, and has a type and a colour. */
export interface FrameCell {
  val: string | number
  type?: 'MathFormula' | 'ChemicalFormula'
  color?: string
}

export interface FrameRow {
  id?: string
  cells: FrameCell[]
}

/** Makes the data of one kind of activity. */
export type FrameTransform = (activity: ActivityModel, template: ActivityTemplate) => FrameData | Promise<FrameData>

export const emptyCell: FrameCell = { val: '' }

export const rowOf = (...cells: FrameCell[]): FrameRow => ({ id: uuid(), cells })

/** Pages take an empty text for a missing one. */
export const orBlank = (text?: string): string => text || ' '

export function formulaCellOf({ mathFormula, chemicalFormula, color }: TextOrFormula): FrameCell | undefined {
  if (mathFormula) return { val: mathFormula, type: 'MathFormula', color }
  return chemicalFormula ? { val: chemicalFormula, type: 'ChemicalFormula', color } : undefined
}

export const formulaCellOfContents = ([content]: readonly FormulaContent[] = []) =>
  formulaCellOf(readFormulaRecord(content))

export const muteOf = ({ data }: ActivityModel): 0 | 1 => (data.get('isPlayAudio') ? 0 : 1)

export function themeIndexOf({ data }: ActivityModel): number {
  const { id, index } = data.getIn('activitySetting') ?? {}
  return getThemeIndex(id) || Number(index) || 0
}
