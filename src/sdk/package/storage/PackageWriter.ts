import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { sdkVersion } from '../../kernel/constants/sdkVersion'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IReferenceManager, ReferenceItem, ResourceLink } from '../../kernel/ids/IReferenceManager'
import type { ParseService } from '../../kernel/ids/ISaveInfoService'
import { FileType, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import type { SaveRequest, StorageModel } from '../../kernel/ids/IStorageService'
import { feMonitor } from '../../kernel/monitor/feMonitor'
import { mapToObject } from '../../kernel/utils/plainValues'
import { BoardSaveInfoParser } from '../../save-info/document/BoardSaveInfoParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'
import { CoursewareFilePaths, isSlidePath, nowDocumentTime, slideNumberOf } from '../coursewareFiles'
import { CoursewareDocumentInfo } from '../resources/CoursewareDocumentInfo'
import type { ReferenceProvider } from '../resources/ReferenceProvider'
import { BOARD_LINKS, slideReferenceManagers } from '../resources/slideReferenceManagers'
import { storageTimingRecorder } from '../resources/storageTimingRecorder'
import type { FileParser, SavedPart } from '../xml/FileParser'
import { ownTask } from '../xml/ownTask'
import type { ReportBudget } from './ReportBudget'

interface WriterTools {
  fileParser: FileParser
  referenceManager: IReferenceManager
  referenceProvider: ReferenceProvider
  getParseService(slideId?: string): ParseService
  budget: ReportBudget
  logger: Logger
}

/** The courseware as it was opened or saved last. */
export interface PresentCourseware {
  courseware: CompoundDocument
  model: StorageModel
  /** The Reference record as it stands in the file, when the model's may differ from it. */
  rawReference?: SaveRecord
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
  /** Slides and board whose links were counted while they were written. */
  private readonly written = new Set<string>()

  constructor(
    private tools: WriterTools,
    private present: PresentCourseware,
    private request: SaveRequest,
  ) {
    this.newCourseware = { ...present.courseware, files: [] }
    this.newModel = { ...request.newModel }
    this.oldFileOf = new Map(present.courseware.files.toReversed().map((file) => [file.hash, file]))
  }

  async write(): Promise<{ courseware: CompoundDocument; model: StorageModel }> {
    this.beforeSave()
    this.updateDocumentModel()
    await Promise.all([this.writeBoard(), this.writeDocument()])
    await this.writeSlides()
    const { reference, ...failures } = this.buildReference()
    this.newModel.reference = reference
    await this.saveReferences(reference)
    this.reportFailedReferences(failures)
    CoursewareDocumentInfo.updateDocumentInfo(this.newCourseware)
    if (!this.validateNewCourseware()) throw new Error('new courseware invalid!')
    return { courseware: this.newCourseware, model: this.newModel }
  }

  private beforeSave() {
    this.tools.referenceManager.reset()
    this.updateSlideHashMap()
  }

  private updateSlideHashMap() {
    const { board } = this.present.model
    const { files } = this.present.courseware
    const hashAt = new Map(files.filter(({ path }) => isSlidePath(path)).map((file) => [numberOf(file), file.hash]))
    board.slides.forEach((slideId, index) => {
      const hash = hashAt.get(index)
      if (hash && !this.slideHashes.has(slideId)) this.slideHashes.set(slideId, hash)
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
    const parseService = this.startCounting(BOARD_LINKS)
    await this.writePart(path, () => BoardSaveInfoParser.deparse(this.newModel.board, { parseService }))
  }

  /** Its time of change is new in every version. */
  private async writeDocument() {
    const parseService = this.tools.getParseService()
    await this.writePart(CoursewareFilePaths.document, () =>
      DocumentSaveInfoParser.deparse(this.newModel.document!, { parseService }),
    )
  }

  private async writeSlides() {
    const changed = new Set(this.request.diffModel.slides.map(({ index }) => index))
    await Promise.all(
      this.newModel.slides.map(async (slide, index) => {
        if (!slide) throw new Error(`Slide ${index} can't be saved: it was never read.`)
        const [path] = CoursewareFilePaths.slides(index)
        const fileHash = this.slideHashes.get(slide.id!)
        const oldFile = this.oldFileOf.get(fileHash ?? '')
        if (oldFile && !changed.has(index)) {
          this.keepFile(oldFile, path)
          return
        }
        if (!changed.has(index))
          feMonitor.pushEvent({ event: 'oldFile_notFound', description: { fileHash, index, slideId: slide.id } })
        await ownTask()
        await this.getSlideModelDeparseTask(slide, path)
      }),
    )
  }

  private async getSlideModelDeparseTask(slide: SaveRecord, path: string) {
    const { budget, logger } = this.tools
    try {
      const parseService = this.startCounting(slide.id!)
      await this.writePart(path, () =>
        SlideSaveInfoParser.deparse(slide, { parseService, errReportLimits: budget.left }),
      )
      logger.info('deparse slide: ', slide)
    } catch (error) {
      budget.report({ module: 'slide_deparse_error', detail: { error } })
      throw error
    }
  }

  /** Links that are written from now on are the only ones that the slide, or the board, has. */
  private startCounting(owner: string): ParseService {
    slideReferenceManagers.get(owner).clear()
    this.written.add(owner)
    return this.tools.getParseService(owner)
  }

  private async writePart(path: string, deparse: () => StoredNode) {
    const start = Date.now()
    const node = deparse()
    storageTimingRecorder.recordSyncTiming(path, { deparse: Date.now() - start })
    this.updateDocumentFiles(path, await this.tools.fileParser.save(node, path))
  }

  /** Bytes that the service has already keep their address there. */
  private updateDocumentFiles(path: string, saved: SavedPart) {
    this.keepFile(this.oldFileOf.get(saved.hash) ?? saved, path)
  }

  private keepFile(file: Omit<CoursewareFile, 'path'>, path: string) {
    this.newCourseware.files.push({ ...file, path, type: FileType.Document })
  }

  /** Counts the links of what wasn't written, and lists all resources in use. */
  private buildReference() {
    const failedUriList: Record<string, { uriList: object; failedUriList: object }> = {}
    for (const owner of [BOARD_LINKS, ...this.newModel.board.slides]) {
      if (this.written.has(owner)) continue
      const { uriList } = slideReferenceManagers.get(owner)
      const failed = new Map<string, ResourceLink>()
      for (const [key, link] of uriList)
        if (!this.tools.referenceManager.addReferenceCounter(link)) failed.set(key, link)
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
    const parseService = this.tools.getParseService()
    await this.writePart(path, () => ReferenceSaveInfoParser.deparse(reference, { parseService }))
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

const numberOf = ({ path }: CoursewareFile) => slideNumberOf(path)
