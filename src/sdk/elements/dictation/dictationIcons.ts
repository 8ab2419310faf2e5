/*
 * Builds the dictation icons from shared path data with the common icon helper.
 */
import { arrowClockwisePath, headphonesFillPath, listChecksPath } from '@shared/iconPaths'
import { icon } from '../../ui/icons'

export const HeadphonesIcon = icon(headphonesFillPath)
export const ListenAgainIcon = icon(arrowClockwisePath)
export const AnswersIcon = icon(listChecksPath)
