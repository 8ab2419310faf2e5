/*
 * Builds the icons of the poetry pages from shared path data.
 */
import { arrowLeftPath, dotsThreePath, penNibPath, userSquarePath } from '@shared/iconPaths'
import { icon } from '../../ui/icons'

export const PoetIcon = icon(userSquarePath)

export const PenIcon = icon(penNibPath)

export const BackIcon = icon(arrowLeftPath)

export const MoreIcon = icon(dotsThreePath)
