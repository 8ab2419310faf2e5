import { ChemicalFormulaParser, MathFormulaParser } from '../../../save-info/text/formulaCharacters'
import * as config from './activityConfigParsers'
import { ActivitySaveInfoParser } from './ActivitySaveInfoParser'
import * as setting from './activitySettingParsers'

/** All that an activity's record is made of. */
export const ActivitySaveInfoParsers = [
  ActivitySaveInfoParser,
  ...Object.values(config),
  ...Object.values(setting),
  MathFormulaParser,
  ChemicalFormulaParser,
]
