import type { CoursewareFile } from '../kernel/ids/IStorageService'
import type { ReferenceItem } from '../kernel/ids/IReferenceManager'
import { formatTime } from '../kernel/utils/formatTime'
import { uuid } from '../kernel/utils/uuid'

/** Paths in a package have one backslash; some writers put a slash there. */
export const CoursewareFilePaths = {
  document: 'Document.xml',
  board: 'Board.xml',
  /** Its presence marks an encrypted courseware. */
  contentParser: 'ContentParser.xml',
  reference: 'Reference.xml',
  /** The form that is written, then the other one that is read. */
  slides: (index: number) => [`Slides\\Slide_${index}.xml`, `Slides/Slide_${index}.xml`],
  slidePrefix: ['Slides\\Slide_', 'Slides/Slide_'],
}

export interface CoursewareFileGroups<File> {
  documentFile?: File
  boardFile?: File
  /** In the order of their numbers. */
  slideFiles: File[]
  referenceFile?: File
  contentParserFile?: File
}

export function classifyCoursewareFiles<File extends Pick<CoursewareFile, 'path'>>(
  files: readonly File[],
): CoursewareFileGroups<File> {
  const fileOf = (part: string) => files.find(({ path }) => path?.startsWith(part))
  return {
    documentFile: fileOf(CoursewareFilePaths.document),
    boardFile: fileOf(CoursewareFilePaths.board),
    slideFiles: files
      .filter(({ path }) => isSlidePath(path))
      .sort((first, second) => slideNumberOf(first.path) - slideNumberOf(second.path)),
    referenceFile: fileOf(CoursewareFilePaths.reference),
    contentParserFile: fileOf(CoursewareFilePaths.contentParser),
  }
}

export function isKnownPart(path: string): boolean {
  const { document, board, contentParser, reference } = CoursewareFilePaths
  return isSlidePath(path) || [document, board, contentParser, reference].some((part) => path.startsWith(part))
}

export function isSlidePath(path: string | undefined): boolean {
  return CoursewareFilePaths.slidePrefix.some((prefix) => path?.startsWith(prefix))
}

/** The place of the slide among all, from 0. NaN for a path without a number. */
export function slideNumberOf(path: string): number {
  return Number(/_(\d+)\.[^.]*$/.exec(path)?.[1] ?? NaN)
}

export function fileOfSlide<File extends Pick<CoursewareFile, 'path'>>(files: readonly File[], index: number) {
  const paths = CoursewareFilePaths.slides(index)
  return files.find(({ path }) => paths.includes(path))
}

export function normaliseResourcePath(path: string): string {
  return path.replace('Resources/', 'Resources\\')
}

export function normaliseSlidePath<Path>(path: Path): Path
export function normaliseSlidePath(path: unknown): unknown {
  return typeof path === 'string' ? path.replace(/^slides[\\/]slide_/i, 'Slides\\Slide_') : path
}

/** In place, as the next one. */
export function normaliseSlideFilePaths(files: Pick<CoursewareFile, 'path'>[]) {
  for (const file of files) file.path = normaliseSlidePath(file.path)
}

export function normaliseReferenceTargets(references: Pick<ReferenceItem, 'targetPath'>[]) {
  for (const reference of references) reference.targetPath = normaliseResourcePath(reference.targetPath)
}

/** Now, as `Document` records hold it. */
export function nowDocumentTime(): string {
  return formatTime(new Date(), 'MM/dd/yyyy HH:mm:ss')
}

/** Names a file that the courseware service has never seen. */
export function createLocalFileKey(): string {
  return `test_vellorax/vxcloud-${uuid()}`
}
