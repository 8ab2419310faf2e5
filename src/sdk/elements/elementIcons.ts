import {
  bookOpenTextPath,
  caretDownPath,
  caretUpPath,
  checkPath,
  magnifyingGlassPath,
  pencilSimplePath,
  plusPath,
  speakerHighPath,
  trashPath,
} from '@shared/iconPaths'
import { icon } from '../ui/icons'

// For the buttons that cards and pages have in common.

export const SpeakerIcon = icon(speakerHighPath)

export const EditIcon = icon(pencilSimplePath)

export const FinishIcon = icon(checkPath)

export const AddIcon = icon(plusPath)

export const DeleteIcon = icon(trashPath)

export const CollapseIcon = icon(caretUpPath)

export const ExpandIcon = icon(caretDownPath)

export const SearchIcon = icon(magnifyingGlassPath)

export const PageIcon = icon(bookOpenTextPath)
