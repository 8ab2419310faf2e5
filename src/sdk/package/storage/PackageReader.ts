import { uniq } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IConfigService } from '../../kernel/ids/IConfigService'
import type { Logger } from '../../kernel/ids/ILogService'
import type { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import type { ParseService } from '../../kernel/ids/ISaveInfoService'
import { SlideParseState, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import type { StorageModel } from '../../kernel/ids/IStorageService'
import { BoardSaveInfoParser } from '../../save-info/document/BoardSaveInfoParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import { codedError, CoursewareErrorCode, createOpenError } from '../coursewareErrors'
import { classifyCoursewareFiles, CoursewareFilePaths, fileOfSlide } from '../coursewareFiles'
import { noReferences, type ReferenceProvider } from '../resources/ReferenceProvider'
import { BOARD_LINKS } from '../resources/slideReferenceManagers'
import { storageTimingRecorder } from '../resources/storageTimingRecorder'
import type { FileParser } from '../xml/FileParser'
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
  /** The Reference record as it stands in the file. */
  rawReference?: SaveRecord
  /** The place that each file's slide has on the board, whatever number the file has. */
  private trueFileMap = new Map<CoursewareFile, number>()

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
    if (!documentFile || !boardFile) throw new Error('The files hold no courseware: a document or a board is missing.')
    if (contentParserFile) throw createOpenError('Parse', codedError(CoursewareErrorCode.encrypted, '课件已加密'))

    const [readBoard] = await Promise.all([
      this.tools.fileParser.fetchAndRead(boardFile.url!),
      this.readDocument(documentFile),
      this.readReference(referenceFile),
    ])
    this.recordRawReference()
    const { referenceManager, referenceProvider } = this.tools
    referenceManager.load(referenceProvider.readReference(this.courseware.files, this.model.reference))
    const parseService = this.tools.getParseService(BOARD_LINKS)
    const board = timed(boardFile, () => BoardSaveInfoParser.parse(readBoard as never, { parseService }))
    this.model.board = board

    const ids = uniq(board.slides)
    // With repeated ids the numbers of the files say nothing about their slides.
    const isNumbered = ids.length === board.slides.length
    const chosen = isNumbered ? this.slideFilterFromUserConfig(slideFiles, ids) : allSlides(slideFiles, ids)
    this.takeOver(chosen, slideFiles)
    if (chosen.slideFilesFromFilter.length === 0)
      throw createOpenError('Parse', codedError(CoursewareErrorCode.empty, '课件为空'))
    if (isNumbered) await this.parseSlidesSync(chosen.slideFilesFromFilter, ids)
    else await this.parseUnnumberedSlides(slideFiles)
  }

  private async readDocument(file: CoursewareFile) {
    const node = await this.tools.fileParser.fetchAndRead(file.url!)
    this.model.document = timed(file, () => DocumentSaveInfoParser.parse(node as never))
  }

  private async readReference(file: CoursewareFile | undefined) {
    this.model.reference = noReferences()
    if (!file) return
    const node = await this.tools.fileParser.fetchAndRead(file.url!)
    const parseService = this.tools.getParseService()
    this.model.reference = timed(file, () => ReferenceSaveInfoParser.parse(node as never, { parseService }))
  }

  /** Its paths are corrected in the model. */
  private recordRawReference() {
    this.rawReference = structuredClone(this.model.reference)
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

  /** `ids` are all slides of the board, in order. */
  private async parseSlidesSync(files: CoursewareFile[], ids: string[]) {
    await Promise.all(
      ids.map(async (id, position) => {
        const file = fileOfSlide(files, position)
        if (file) await this.parseSlide(id, file)
        else if (this.parseStates.has(id)) this.parseStates.set(id, SlideParseState.Failed)
      }),
    )
  }

  async parseSlidesAsync(files: CoursewareFile[], onParsed: (slide: SaveRecord | undefined) => void) {
    const ids = this.model.board.slides
    for (const id of ids) this.parseStates.set(id, SlideParseState.Loading)
    const [first, ...others] = files
    await this.parseSlide(ids[0], first)
    others.forEach((file, index) => this.parseSlide(ids[index + 1], file).then(onParsed, () => onParsed(undefined)))
  }

  private async parseSlide(boardId: string, file: CoursewareFile) {
    try {
      const slide = await this.readSlide(file)
      const index = this.model.board.slides.indexOf(slide.id!)
      if (index < 0 || this.model.slides[index]) throw createOpenError('Parse', new Error(`课件页数据出错: ${index}`))
      this.place(slide, index, file)
      return slide
    } catch (error) {
      this.tools.logger.error('parse slide error: ', error)
      this.parseStates.set(boardId, SlideParseState.Failed)
      throw error
    }
  }

  private async parseUnnumberedSlides(files: CoursewareFile[]) {
    const slides = await Promise.all(files.map((file) => this.readSlide(file)))
    const surplus = files.filter((file, number) => {
      const index = this.model.board.slides.indexOf(slides[number].id!)
      if (index < 0 || this.model.slides[index]) return true
      this.place(slides[number], index, file)
      return false
    })
    this.leaveOut(surplus)
    for (const [id, state] of this.parseStates)
      if (state === SlideParseState.Loading) this.parseStates.set(id, SlideParseState.Failed)
  }

  private async readSlide(file: CoursewareFile): Promise<SaveRecord> {
    const node = await this.tools.fileParser.fetchAndRead(file.url!)
    const parseService = this.tools.getParseService()
    return timed(file, () => SlideSaveInfoParser.parse(node as never, { parseService }))
  }

  private place(slide: SaveRecord, index: number, file: CoursewareFile) {
    this.model.slides[index] = slide
    this.trueFileMap.set(file, index)
    this.parseStates.set(slide.id!, SlideParseState.Success)
  }

  /** Numbers the files as the board lists their slides. True when that changed something. */
  fixSlideFilesPath(): boolean {
    let isFixed = false
    for (const [file, index] of this.trueFileMap) {
      const [path] = CoursewareFilePaths.slides(index)
      if (file.path !== path) isFixed = true
      file.path = path
    }
    return isFixed
  }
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
