import { uniq } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IConfigService } from '../../kernel/ids/IConfigService'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import type { ParseService, SaveInfoParserClass } from '../../kernel/ids/ISaveInfoService'
import { SlideParseState, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import type { BoardRecord, CoursewareError, OpenedPart, StorageModel } from '../../kernel/ids/IStorageService'
import { uuid } from '../../kernel/utils/uuid'
import { BoardSaveInfoParser } from '../../save-info/document/BoardSaveInfoParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'
import { codedError, CoursewareErrorCode, createOpenError, isConnectionFailure, isDamaged } from '../coursewareErrors'
import { classifyCoursewareFiles, CoursewareFilePaths, slideNumberOf } from '../coursewareFiles'
import { noteLinks } from '../resources/noteLinks'
import { noReferences, referencesByHash, type ReferenceProvider } from '../resources/ReferenceProvider'
import { BOARD_LINKS, DOCUMENT_LINKS, REFERENCE_PART } from '../resources/slideReferenceManagers'
import { storageTimingRecorder } from '../resources/storageTimingRecorder'
import type { FileParser, LatePart, ReadPart } from '../xml/FileParser'
import { parseWithErrorHandler } from './parseWithErrorHandler'
import { chooseSlides, type ChosenSlides } from './slideRange'

interface ReaderTools {
  fileParser: FileParser
  referenceManager: IReferenceManager
  referenceProvider: ReferenceProvider
  configService: IConfigService
  getParseService(slideId?: string): ParseService
  logger: Logger
}

/** Reads the parts of one package into records, and corrects its file list where that doesn't fit them. */
export class PackageReader {
  /** By stored slide id. */
  readonly parseStates = new Map<string, SlideParseState>()
  /** The Reference record as it stands in the file. The model's has corrected paths. */
  rawReference: SaveRecord = noReferences()
  /** The place that each file's slide has on the board, whatever number the file has. */
  private trueFileMap = new Map<CoursewareFile, number>()
  private unreadFiles = new Set<CoursewareFile>()
  /** Those of the slides that the opening doesn't wait for, in the order in which they are wanted. */
  readonly lateFiles = new Set<CoursewareFile>()
  /** All slides of the board, also those that the host doesn't want. Files are numbered after them. */
  private numberedIds: string[] = []
  private readParts = new Map<SaveRecord, OpenedPart>()
  /** The slide that most coursewares start on, fetched together with the board that says so. */
  private guess?: { file: CoursewareFile; part: Promise<ReadPart> }

  constructor(
    private tools: ReaderTools,
    /** Its file list may change. */
    private courseware: CompoundDocument,
    readonly model: StorageModel = { board: { _type: 'Board', slides: [] }, slides: [] },
  ) {}

  async read() {
    const files = classifyCoursewareFiles(this.courseware.files)
    storageTimingRecorder.init(files)
    const { documentFile, boardFile, referenceFile, contentParserFile, slideFiles } = files
    if (!documentFile && !boardFile) throw new Error('The files hold no courseware: document and board are missing.')
    if (contentParserFile) throw createOpenError('Parse', codedError(CoursewareErrorCode.encrypted, '课件已加密'))

    if (this.tools.configService.opensAtFirstSlide() && slideFiles[0]) this.fetchAhead(slideFiles[0])
    const references = this.readReference(referenceFile)
    const [document, board] = await Promise.all([
      this.readPart(documentFile, DOCUMENT_LINKS, DocumentSaveInfoParser),
      this.readPart(boardFile, BOARD_LINKS, BoardSaveInfoParser, references),
      references,
    ])
    this.model.document = document ?? { _type: 'Document', name: this.courseware.name }
    // The list of slides may lose some below.
    this.model.board = board ? { ...(board as BoardRecord) } : await this.boardOf(slideFiles)
    for (const owner of [DOCUMENT_LINKS, BOARD_LINKS])
      if (this.opened[owner]) noteLinks(this.opened[owner].xml, this.tools.getParseService(owner))

    const { slides } = this.model.board
    const ids = uniq(slides)
    if (ids.length === 0) throw noSlides()
    // With repeated ids the numbers of the files say nothing about their slides.
    const isNumbered = ids.length === slides.length
    const chosen = isNumbered ? this.slideFilterFromUserConfig(slideFiles, ids) : allSlides(slideFiles, ids)
    this.takeOver(chosen, slideFiles)
    if (chosen.slideFilesFromFilter.length === 0) throw noSlides()
    this.numberedIds = ids
    if (!isNumbered) await this.parseUnnumberedSlides(slideFiles)
    else if (this.tools.configService.opensAtFirstSlide()) await this.parseSlidesAsync(chosen.slideFilesFromFilter)
    else await this.parseSlidesSync(chosen.slideFilesFromFilter)
    this.showUnreadSlides()
  }

  private fetchAhead(file: CoursewareFile) {
    const part = this.tools.fileParser.fetchPart(file.url!)
    this.guess = { file, part }
    // Whoever reads the slide hears of a failure.
    part.catch(() => {})
  }

  private get opened() {
    return (this.model.opened ??= {})
  }

  /** Nothing for a damaged part: the slides are what counts, and they open also without those around them. */
  private async readPart(
    file: CoursewareFile | undefined,
    owner: string,
    parser: SaveInfoParserClass,
    references?: Promise<void>,
  ): Promise<SaveRecord | undefined> {
    if (!file) return undefined
    try {
      const { node, xml } = await this.tools.fileParser.fetchPart(file.url!)
      await references
      const parseService = this.tools.getParseService(owner)
      const record: SaveRecord = timed(file, () => parser.parse!(node, { parseService }))
      this.opened[owner] = { xml, record }
      return record
    } catch (error) {
      if (!isDamaged(error as CoursewareError)) throw error
      this.tools.logger.error(`${file.path} can't be read: `, error)
      return undefined
    }
  }

  /** In the order of their files, when no board says how they follow each other. */
  private async boardOf(files: CoursewareFile[]): Promise<BoardRecord> {
    const slides = files.map((file) => this.readSlide(file))
    await this.readAll(slides)
    const results = await Promise.allSettled(slides)
    const ids = results.map((result) => (result.status === 'fulfilled' ? result.value.id : undefined) || uuid())
    return { _type: 'Board', slides: ids, extensions: [] }
  }

  private async readReference(file: CoursewareFile | undefined) {
    const record = await this.readPart(file, REFERENCE_PART, ReferenceSaveInfoParser)
    if (record) this.rawReference = record
    const { files } = this.courseware
    this.model.reference = file && !record ? referencesByHash(files) : structuredClone(this.rawReference)
    const { referenceManager, referenceProvider } = this.tools
    referenceManager.load(referenceProvider.readReference(files, this.model.reference))
  }

  /** Everything, unless the host wants certain slides only. */
  private slideFilterFromUserConfig(files: CoursewareFile[], ids: string[]): ChosenSlides {
    const { configService, logger } = this.tools
    if (files.length !== ids.length) {
      const { cid } = this.courseware
      logger.warn(`课件 ${cid} 中Board数据的课件页数和detail接口的课件页数不一致，直接全量加载，以免过滤逻辑异常`)
      return allSlides(files, ids)
    }
    const wanted = configService.getDataProvider()?.options?.expectedSlideRangeMeta
    if (!wanted) return allSlides(files, ids)
    const chosen = chooseSlides(files, ids, wanted)
    const { leftOut } = chosen
    try {
      if (leftOut) configService.getLifeCycle()?.onExpectedSlideLoadException?.(leftOut, wanted)
    } catch (error) {
      logger.warn('执行生命周期 errorCaptured 异常，回调参数：', leftOut, wanted, error)
    }
    return chosen
  }

  private takeOver({ isPartialSlides, slideFilesFromFilter, slideIdsFromFilter }: ChosenSlides, all: CoursewareFile[]) {
    this.courseware.usePartialSlides = isPartialSlides
    this.leaveOut(all.filter((file) => !slideFilesFromFilter.includes(file)))
    this.model.board.slides = slideIdsFromFilter
    this.model.slides = slideIdsFromFilter.map(() => undefined)
    for (const id of slideIdsFromFilter) this.parseStates.set(id, SlideParseState.Loading)
  }

  /** Files that stay would otherwise be taken for those of other slides. */
  private leaveOut(files: CoursewareFile[]) {
    if (files.length > 0) this.courseware.files = this.courseware.files.filter((file) => !files.includes(file))
  }

  private async parseSlidesSync(files: CoursewareFile[]) {
    await this.readAll(files.map((file) => this.parseSlide(file)))
  }

  /** Waits for the slide that shows first. When that can't be read, one of the others has to do, so it waits for all. */
  private async parseSlidesAsync(files: CoursewareFile[]) {
    const { slides } = this.model.board
    const wantedId = this.tools.configService.getDataProvider()?.options?.slideId
    const shownId = slides.find((id) => id === wantedId) ?? slides[0]
    const index = files.findIndex((file) => this.numberedIdOf(file) === shownId)
    if (index < 0) return this.parseSlidesSync(files)
    const shown = this.parseSlide(files[index])
    const others = [...files.slice(index + 1), ...files.slice(0, index)]
    const slide = await shown.catch(() => undefined)
    if (slide?.id === shownId) for (const file of others) this.lateFiles.add(file)
    else await this.readAll([shown, ...others.map((file) => this.parseSlide(file))])
  }

  /** Some programs count the files from 1, so that the last stands for none. */
  private numberedIdOf(file: CoursewareFile): string | undefined {
    return this.numberedIds[slideNumberOf(file.path)]
  }

  lateFileOf(slideId: string): CoursewareFile | undefined {
    return [...this.lateFiles].find((file) => this.numberedIdOf(file) === slideId)
  }

  /** After a failure the file may be asked for again, whatever came in its place. */
  async parseLateSlide(file: CoursewareFile, late: LatePart): Promise<SaveRecord> {
    const slide = await this.parseSlide(file, late)
    this.lateFiles.delete(file)
    return slide
  }

  /** The empty places of slides that none of the files has brought. */
  missingSlides(): SaveRecord[] {
    const isMissing = (slide?: SaveRecord) => this.parseStates.get(slide?.id ?? '') === SlideParseState.Loading
    const missing = this.model.slides.filter((slide) => slide !== undefined && isMissing(slide)) as SaveRecord[]
    for (const { id } of missing) this.parseStates.set(id!, SlideParseState.Failed)
    return missing
  }

  private async parseSlide(file: CoursewareFile, late?: LatePart) {
    const boardId = this.numberedIdOf(file)
    try {
      const slide = await this.readSlide(file, boardId, late)
      const index = this.model.board.slides.indexOf(slide.id!)
      const isTaken = this.model.slides[index] && !this.model.slides[index]._isUnread
      if (index < 0 || isTaken) throw createOpenError('Parse', new Error(`课件页数据出错: ${index}`))
      this.place(slide, index, file)
      return slide
    } catch (error) {
      // A late one is tried again and again, and given up when its courseware is left.
      if (!late?.signal.aborted && !this.unreadFiles.has(file)) this.tools.logger.error('parse slide error: ', error)
      if (boardId) this.parseStates.set(boardId, SlideParseState.Failed)
      this.unreadFiles.add(file)
      throw error
    }
  }

  private async parseUnnumberedSlides(files: CoursewareFile[]) {
    const surplus = new Set<CoursewareFile>()
    const slides = files.map((file) => this.readSlide(file))
    await this.readAll(slides)
    for (const [number, result] of (await Promise.allSettled(slides)).entries()) {
      const index = result.status === 'fulfilled' ? this.model.board.slides.indexOf(result.value.id!) : -1
      if (result.status === 'rejected') this.unreadFiles.add(files[number])
      else if (index < 0 || this.model.slides[index]) surplus.add(files[number])
      else this.place(result.value, index, files[number])
    }
    this.leaveOut([...surplus])
  }

  /** A slide that can't be read doesn't keep the others from opening. Without a connection it is better to try again. */
  private async readAll(slides: Promise<SaveRecord>[]) {
    const results = await Promise.allSettled(slides)
    const failures = results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : []))
    const failure = failures.find(isConnectionFailure) ?? (failures.length === slides.length ? failures[0] : undefined)
    if (failure) throw failure
  }

  private async readSlide(file: CoursewareFile, boardId?: string, late?: LatePart): Promise<SaveRecord> {
    const part = this.guess?.file === file && !late ? this.guess.part : this.tools.fileParser.fetchPart(file.url!, late)
    const { xml, node } = await part
    const { Slide: fields } = node as { Slide?: StoredNode }
    // Its place on the board tells which slide it is.
    if (fields && !fields.Id) fields.Id = boardId
    const parseService = this.tools.getParseService()
    const record = timed(file, () => SlideSaveInfoParser.parse(node as never, { parseService }))
    noteLinks(xml, parseService)
    this.readParts.set(record, { xml, record })
    return record
  }

  private place(slide: SaveRecord, index: number, file: CoursewareFile) {
    this.model.slides[index] = slide
    this.opened[slide.id!] = this.readParts.get(slide)!
    this.trueFileMap.set(file, index)
    this.unreadFiles.delete(file)
    this.parseStates.set(slide.id!, SlideParseState.Success)
  }

  private showUnreadSlides() {
    const { board, slides } = this.model
    const missing = this.lateFiles.size > 0 ? SlideParseState.Loading : SlideParseState.Failed
    board.slides.forEach((id, index) => {
      this.parseStates.set(id, slides[index] ? SlideParseState.Success : missing)
      slides[index] ??= unreadSlide(id, board)
    })
  }

  /** Numbers the files as the board lists their slides. True when that changed something. */
  fixSlideFilesPath(): boolean {
    const taken = new Set(this.trueFileMap.values())
    const free = this.model.board.slides.map((_, index) => index).filter((index) => !taken.has(index))
    for (const file of this.unreadFiles) {
      const own = free.indexOf(slideNumberOf(file.path))
      const [index] = free.splice(Math.max(own, 0), 1)
      if (index !== undefined) this.trueFileMap.set(file, index)
    }
    let isFixed = false
    for (const [file, index] of this.trueFileMap) {
      const [path] = CoursewareFilePaths.slides(index)
      if (file.path !== path) isFixed = true
      file.path = path
    }
    return isFixed
  }
}

const noSlides = () => createOpenError('Parse', codedError(CoursewareErrorCode.empty, '课件为空'))

/**
 * Takes the place of a slide whose file is missing, damaged or not read yet. The file stays as it is until something is
 * put here.
 */
export function unreadSlide(id: string, { slideWidth, slideHeight }: BoardRecord): SaveRecord {
  const size = { width: slideWidth || 1280, height: slideHeight || 720 }
  return { _type: 'Slide', id, ...size, elements: [], extensions: [], animationOrders: [], _isUnread: true }
}

function allSlides(files: CoursewareFile[], ids: string[]): ChosenSlides {
  return { isPartialSlides: false, slideFilesFromFilter: files, slideIdsFromFilter: ids }
}

function timed<Result>({ url }: CoursewareFile, parse: () => Result): Result {
  const start = Date.now()
  const result = parseWithErrorHandler(parse)
  storageTimingRecorder.recordTiming(url, { parse: Date.now() - start })
  return result
}
