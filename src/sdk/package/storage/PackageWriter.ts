import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { sdkVersion } from '../../kernel/constants/sdkVersion'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IReferenceManager, ReferenceItem, ResourceLink } from '../../kernel/ids/IReferenceManager'
import type { ParseOptions, ParseService } from '../../kernel/ids/ISaveInfoService'
import { FileType, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import type { BoardRecord, ChangedSlide, OpenedPart, SaveRequest, StorageModel } from '../../kernel/ids/IStorageService'
import { feMonitor } from '../../kernel/monitor/feMonitor'
import { mapToObject } from '../../kernel/utils/plainValues'
import { BoardSaveInfoParser } from '../../save-info/document/BoardSaveInfoParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import { markUnread, type StoredNode } from '../../save-info/unknownFields'
import { CoursewareFilePaths, isKnownPart, isSlidePath, nowDocumentTime, slideNumberOf } from '../coursewareFiles'
import { CoursewareDocumentInfo } from '../resources/CoursewareDocumentInfo'
import { noteLinks } from '../resources/noteLinks'
import type { ReferenceProvider } from '../resources/ReferenceProvider'
import {
  BOARD_LINKS,
  DOCUMENT_LINKS,
  REFERENCE_PART,
  slideReferenceManagers,
} from '../resources/slideReferenceManagers'
import { withoutUnreadable } from '../stored-form/withoutUnreadable'
import { storageTimingRecorder } from '../resources/storageTimingRecorder'
import { applyChanges, type Forms } from '../stored-form/applyChanges'
import type { FileParser, SavedPart } from '../xml/FileParser'
import { ownTask } from '../xml/ownTask'
import { toJsonx } from '../xml/toJsonx'
import type { ReportBudget } from './ReportBudget'

interface WriterTools {
  fileParser: FileParser
  referenceManager: IReferenceManager
  referenceProvider: ReferenceProvider
  getParseService(slideId?: string): ParseService
  budget: ReportBudget
  logger: Logger
}

export interface WrittenCourseware {
  courseware: CompoundDocument
  model: StorageModel
  /** Places of the slides on which something couldn't be written, and stayed in the file as it was. */
  incompleteSlides: number[]
}

type WriteRecord = (record: SaveRecord, options: ParseOptions) => StoredNode

interface Part {
  path: string
  /** Whose links it holds. */
  owner: string
  record: SaveRecord
  write: WriteRecord
  asOpened?: ChangedSlide['asOpened']
}

/** The courseware as it was opened or saved last. */
export interface PresentCourseware {
  courseware: CompoundDocument
  model: StorageModel
  /** The Reference record as it stands in the file, when the model's may differ from it. */
  rawReference?: SaveRecord
  /**
   * Of the slides that couldn't be read, by their ids. They stay here when the slide leaves the board or something is put
   * onto it, because that may be undone.
   */
  unreadFiles: Map<string, CoursewareFile | undefined>
}

/**
 * Writes one new version of a package: the parts that changed as files on this machine, all others as the entries that
 * they had. The old version stays untouched.
 */
export class PackageWriter {
  private readonly newCourseware: CompoundDocument
  private readonly newModel: StorageModel
  private readonly oldFileOf: Map<string, CoursewareFile>
  /** By stored slide id. */
  private readonly slideHashes = new Map<string, string>()
  /** Owners of parts in which something had to stay as it was. */
  private readonly incompleteParts = new Set<string>()

  constructor(
    private tools: WriterTools,
    private present: PresentCourseware,
    private request: SaveRequest,
  ) {
    this.newCourseware = { ...present.courseware, files: [] }
    this.newModel = { ...request.newModel, slides: [...request.newModel.slides], opened: present.model.opened }
    this.oldFileOf = new Map(present.courseware.files.toReversed().map((file) => [file.hash, file]))
  }

  async write(): Promise<WrittenCourseware> {
    this.updateSlideHashMap()
    this.updateDocumentModel()
    await Promise.all([this.writeBoard(), this.writeDocument()])
    await this.writeSlides()
    const { reference, ...failures } = this.buildReference()
    this.newModel.reference = { ...reference, _isUnread: this.present.model.reference?._isUnread }
    await this.saveReferences(reference)
    this.reportFailedReferences(failures)
    this.keepUnknownFiles()
    CoursewareDocumentInfo.updateDocumentInfo(this.newCourseware)
    if (!this.validateNewCourseware()) throw new Error('new courseware invalid!')
    const { slides } = this.newModel.board
    const incompleteSlides = [...slides.keys()].filter((index) => this.incompleteParts.has(slides[index]))
    return { courseware: this.newCourseware, model: this.newModel, incompleteSlides }
  }

  private updateSlideHashMap() {
    const { board, slides } = this.present.model
    const { files } = this.present.courseware
    const hashAt = new Map(files.filter(({ path }) => isSlidePath(path)).map((file) => [numberOf(file), file.hash]))
    board.slides.forEach((slideId, index) => {
      const hash = hashAt.get(index)
      if (hash && !this.slideHashes.has(slideId)) this.slideHashes.set(slideId, hash)
      const isRead = slides[index] && !slides[index]._isUnread
      if (!isRead) this.present.unreadFiles.set(slideId, this.oldFileOf.get(hash ?? ''))
    })
  }

  private updateDocumentModel() {
    this.newModel.document = {
      _type: 'Document',
      ...this.present.model.document,
      modifiedDateTime: nowDocumentTime(),
      appVersion: `ORVU ${sdkVersion}`,
    }
  }

  private async writeBoard() {
    const path = CoursewareFilePaths.board
    const oldFile = this.present.courseware.files.find((file) => file.path.startsWith(path))
    if (oldFile && !this.request.diffModel.board) {
      this.keepFile(oldFile, oldFile.path)
      return
    }
    const write: WriteRecord = (board, options) => BoardSaveInfoParser.deparse(board as BoardRecord, options)
    await this.writePart({ path, owner: BOARD_LINKS, record: this.newModel.board, write })
  }

  /** Its time of change is new in every version. */
  private async writeDocument() {
    const write: WriteRecord = (document, options) => DocumentSaveInfoParser.deparse(document, options)
    const part = { path: CoursewareFilePaths.document, owner: DOCUMENT_LINKS, record: this.newModel.document! }
    await this.writePart({ ...part, write })
  }

  private async writeSlides() {
    const changed = new Map(this.request.diffModel.slides.map((change) => [change.index, change]))
    await Promise.all(
      this.newModel.slides.map(async (slide, index) => {
        const [path] = CoursewareFilePaths.slides(index)
        const slideId = this.newModel.board.slides[index]
        const isUnread = !slide || this.isStillUnread(slide)
        const fileHash = this.slideHashes.get(slideId)
        const oldFile = isUnread ? this.present.unreadFiles.get(slideId) : this.oldFileOf.get(fileHash ?? '')
        if (oldFile && (isUnread || !changed.has(index))) {
          this.keepFile(oldFile, path)
          return
        }
        if (isUnread) return
        if (!changed.has(index))
          feMonitor.pushEvent({ event: 'oldFile_notFound', description: { fileHash, index, slideId } })
        await ownTask()
        await this.getSlideModelDeparseTask(slide, path, changed.get(index)?.asOpened)
        if (slide._isUnread) this.newModel.slides[index] = { ...slide, _isUnread: undefined }
      }),
    )
  }

  /** What somebody put onto a slide that couldn't be read takes its place. Anything less, such as a theme, doesn't. */
  private isStillUnread(slide: SaveRecord): boolean {
    return Boolean(slide._isUnread) && this.present.unreadFiles.has(slide.id!) && !slide.elements?.length
  }

  private async getSlideModelDeparseTask(slide: SaveRecord, path: string, asOpened: ChangedSlide['asOpened']) {
    const { budget, logger } = this.tools
    try {
      const write: WriteRecord = (record, options) => SlideSaveInfoParser.deparse(record, options)
      await this.writePart({ path, owner: slide.id!, record: slide, write, asOpened })
      logger.info('deparse slide: ', slide)
    } catch (error) {
      budget.report({ module: 'slide_deparse_error', detail: { error } })
      throw error
    }
  }

  /** The file as it was opened, changed where the record was. */
  private async writePart(part: Part) {
    const { path, owner, record, write } = part
    const start = Date.now()
    const parseService = this.tools.getParseService()
    const onUnwritten = (element: SaveRecord, error: unknown) => this.reportUnwritten(owner, { element, error })
    const after = write(record, { parseService, onUnwritten })
    const opened = this.present.model.opened?.[owner]
    const forms = opened && formsOf(opened, part, parseService)
    const change = (node: StoredNode) => (forms ? applyChanges({ ...forms, after: node }) : node)
    storageTimingRecorder.recordSyncTiming(path, { deparse: Date.now() - start })
    const { fileParser } = this.tools
    const { xml, ...saved } = await fileParser.save(change(after), path).catch((error: unknown) => {
      this.reportUnwritten(owner, { error })
      return fileParser.save(change(withoutUnreadable(after)), path)
    })
    this.updateDocumentFiles(path, saved)
    this.renewLinks(owner, xml)
  }

  private reportUnwritten(owner: string, detail: object) {
    this.incompleteParts.add(owner)
    this.tools.budget.report({ module: 'element_deparse_error', detail: { owner, ...detail } })
  }

  /** The links that are written now are the only ones that the slide, or the board, has. */
  private renewLinks(owner: string, xml: string) {
    slideReferenceManagers.get(owner).clear()
    noteLinks(xml, this.tools.getParseService(owner))
  }

  /** Bytes that the service has already keep their address there. */
  private updateDocumentFiles(path: string, saved: SavedPart) {
    this.keepFile(this.oldFileOf.get(saved.hash) ?? saved, path)
  }

  private keepFile(file: Omit<CoursewareFile, 'path'>, path: string) {
    this.newCourseware.files.push({ ...file, path, type: FileType.Document })
  }

  /** Counts all links, and lists the resources in use. */
  private buildReference() {
    const { referenceManager } = this.tools
    const failedUriList: Record<string, { uriList: object; failedUriList: object }> = {}
    referenceManager.reset()
    // Nobody knows what a slide needs that can't be read, nor where links lead without their table.
    const isSlideUnread = this.newModel.slides.some((slide) => !slide || this.isStillUnread(slide))
    if (isSlideUnread || this.present.model.reference?._isUnread)
      for (const item of referenceManager.deletedReferences) item.counter++
    for (const owner of [BOARD_LINKS, DOCUMENT_LINKS, ...this.newModel.board.slides]) {
      const { uriList } = slideReferenceManagers.get(owner)
      const failed = new Map<string, ResourceLink>()
      for (const [key, link] of uriList) if (!referenceManager.addReferenceCounter(link)) failed.set(key, link)
      if (failed.size > 0) failedUriList[owner] = { uriList: mapToObject(uriList), failedUriList: mapToObject(failed) }
    }
    const built = this.tools.referenceProvider.buildReference(this.present.courseware.files, this.newCourseware.files)
    return { ...built, failedUriList: Object.keys(failedUriList).length > 0 ? failedUriList : undefined }
  }

  private async saveReferences(reference: SaveRecord) {
    const path = CoursewareFilePaths.reference
    const before = this.present.rawReference ?? this.present.model.reference
    if (!this.tools.referenceProvider.isReferenceChanged(reference, before)) {
      const oldFile = this.present.courseware.files.find((file) => file.path === path)
      if (oldFile) this.keepFile(oldFile, path)
      return
    }
    if (reference.relationships.length === 0) return
    this.tools.logger.info('Reference发生了变化且不为空。。。。')
    const write: WriteRecord = (record, options) => ReferenceSaveInfoParser.deparse(record, options)
    await this.writePart({ path, owner: REFERENCE_PART, record: reference, write })
  }

  /** Programs of other versions may add parts of their own, and files that only those parts need. */
  private keepUnknownFiles() {
    const { references, deletedReferences } = this.tools.referenceManager
    const ours = new Set([...references, ...deletedReferences].map(({ targetPath }) => targetPath))
    for (const file of this.present.courseware.files)
      if (!isKnownPart(file.path) && !ours.has(file.path)) this.newCourseware.files.push(file)
  }

  private reportFailedReferences(failures: { failedReferences: ReferenceItem[]; failedUriList?: object }) {
    if (failures.failedReferences.length === 0 && !failures.failedUriList) return
    const detail = { ...failures, references: this.tools.referenceManager.references }
    this.tools.logger.error('resource_save_error: ', detail)
    feMonitor.pushError({ module: 'resource_save_error', detail })
  }

  private validateNewCourseware(): boolean {
    const numbers = this.newCourseware.files.filter(({ path }) => isSlidePath(path)).map(numberOf)
    const count = this.newModel.board.slides.length
    return new Set(numbers).size === numbers.length && numbers.every((number) => number >= 0 && number < count)
  }
}

const knownForms = new WeakMap<OpenedPart, Pick<Forms<StoredNode>, 'stored' | 'before'>>()

/** Kept for the next save: who edits a slide once goes on with it. */
function formsOf(opened: OpenedPart, { write, asOpened = (record) => record }: Part, parseService: ParseService) {
  const forms = knownForms.get(opened) ?? {
    stored: markUnread(toJsonx(opened.xml)!),
    before: write(asOpened(opened.record), { parseService }),
  }
  knownForms.set(opened, forms)
  return forms
}

const numberOf = ({ path }: CoursewareFile) => slideNumberOf(path)
