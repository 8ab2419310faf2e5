import type { Logger } from '../../kernel/ids/ILogService'
import type { IReferenceManager, ReferenceItem } from '../../kernel/ids/IReferenceManager'
import type { ISaveInfoService, ParseService, SlideUriRegistry } from '../../kernel/ids/ISaveInfoService'
import {
  FileOptType,
  type BoardRecord,
  type ChangedRecord,
  type CompoundDocument,
  type CoursewareError,
  type CoursewareDelta,
  type CoursewareFile,
  type StorageModel,
} from '../../kernel/ids/IStorageService'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { BoardSaveInfoParser } from '../../save-info/document/BoardSaveInfoParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import { isDamaged } from '../coursewareErrors'
import { classifyCoursewareFiles, normaliseResourcePath, normaliseSlidePath, slideNumberOf } from '../coursewareFiles'
import { noReferences, type ReferenceProvider } from '../resources/ReferenceProvider'
import { ReferenceManager } from '../resources/ReferenceManager'
import { noteLinks } from '../resources/noteLinks'
import { BOARD_LINKS, DOCUMENT_LINKS, REFERENCE_PART, SlideLinks } from '../resources/slideReferenceManagers'
import type { FileParser } from '../xml/FileParser'
import { unreadSlide } from './PackageReader'
import { parseWithErrorHandler } from './parseWithErrorHandler'

type OpenedParts = NonNullable<StorageModel['opened']>

/** A newer version that was read completely, but has changed nothing yet. */
export interface ReadUpdate {
  courseware: CompoundDocument
  model: StorageModel
  /** The pulled Reference record as it stands in the file. */
  rawReference?: SaveRecord
  references: ReferenceItem[]
  /** Of the slides and the board that were read. */
  links: Map<string, SlideUriRegistry>
  deletedSlideIds: string[]
  delta: CoursewareDelta
}

/** Reads the changed files of a newer version. */
export class StorageUpdater {
  constructor(
    private saveInfoService: ISaveInfoService,
    private referenceProvider: ReferenceProvider,
    private fileParser: FileParser,
    private logger: Logger,
  ) {}

  /** The present files with the pulled ones applied by path. */
  updateCurrentDocument(pulled: CompoundDocument, current: CompoundDocument): CompoundDocument {
    const files = new Map(current.files.map((file) => [file.path, file]))
    for (const { optType, ...file } of pulled.files) {
      if (optType === FileOptType.Deleted) files.delete(file.path)
      else files.set(file.path, { ...files.get(file.path), ...file })
    }
    return { ...pulled, files: [...files.values()] }
  }

  async updateStorageModel(
    pulled: CompoundDocument,
    current: CompoundDocument,
    model: StorageModel,
  ): Promise<ReadUpdate> {
    const files = pulled.files.map((file) => ({ ...file, path: normaliseSlidePath(normaliseResourcePath(file.path)) }))
    const courseware = this.updateCurrentDocument({ ...pulled, files }, current)
    const { documentFile, boardFile, referenceFile, slideFiles } = classifyCoursewareFiles(files)
    const opened = { ...model.opened }
    const [document, rawReference] = await Promise.all([
      isPresent(documentFile) ? this.readDocument(documentFile, opened).catch(unlessDamaged) : undefined,
      isPresent(referenceFile) ? this.readReferenceRecord(referenceFile, opened) : undefined,
    ])
    const isReferenceDeleted = referenceFile?.optType === FileOptType.Deleted
    const reference = structuredClone(rawReference ?? (isReferenceDeleted ? noReferences() : model.reference))

    // Links are looked up in a table of their own until the update takes effect.
    const references = this.referenceProvider.readReference(courseware.files, reference)
    const referenceManager = new ReferenceManager()
    referenceManager.load(references)
    const update: ReadUpdate = {
      courseware,
      model: { ...model, document: document ?? model.document, reference, opened },
      rawReference: rawReference ?? (isReferenceDeleted ? noReferences() : undefined),
      references,
      links: new Map(),
      deletedSlideIds: [],
      delta: { board: model.board, slides: [] },
    }
    if (document) update.delta.document = { saveInfo: document, operateType: FileOptType.Modify }
    if (rawReference) update.delta.reference = { saveInfo: reference!, operateType: referenceFile!.optType! }
    if (isPresent(boardFile)) update.model.board = await this.readBoard(boardFile, referenceManager, update)
    update.delta.board = update.model.board
    await this.updateSlideModel(slideFiles, { update, current, model, referenceManager })
    return update
  }

  private async readDocument({ url = '' }: CoursewareFile, opened: OpenedParts): Promise<SaveRecord> {
    const { xml, node } = await this.fileParser.fetchPart(url)
    const record = parseWithErrorHandler(() => DocumentSaveInfoParser.parse(node as never))
    opened[DOCUMENT_LINKS] = { xml, record }
    return record
  }

  private async readReferenceRecord({ url = '' }: CoursewareFile, opened: OpenedParts): Promise<SaveRecord> {
    const { xml, node } = await this.fileParser.fetchPart(url)
    const parseService = { saveInfo: this.saveInfoService, referenceManager: new ReferenceManager() }
    const record = parseWithErrorHandler(() => ReferenceSaveInfoParser.parse(node as never, { parseService }))
    opened[REFERENCE_PART] = { xml, record }
    return record
  }

  private async readBoard(
    { url = '' }: CoursewareFile,
    referenceManager: IReferenceManager,
    { links, model }: ReadUpdate,
  ): Promise<BoardRecord> {
    const { xml, node } = await this.fileParser.fetchPart(url)
    const parseService = this.getParseService(referenceManager, links, BOARD_LINKS)
    const record = parseWithErrorHandler(() => BoardSaveInfoParser.parse(node as never, { parseService }))
    noteLinks(xml, parseService)
    model.opened![BOARD_LINKS] = { xml, record }
    return record
  }

  /** Slides keep their record by id, wherever they are now, unless a pulled file brings another one. */
  private async updateSlideModel(
    slideFiles: CoursewareFile[],
    { update, current, model, referenceManager }: SlideUpdate,
  ) {
    const { board } = update.model
    const oldSlides = new Map(model.slides.map((slide) => [slide?.id, slide]))
    const slides = board.slides.map((id) => oldSlides.get(id))
    update.model.slides = slides

    // A file that is gone says little: the slides after a deleted one have moved into its file.
    const staying = new Set(board.slides)
    const deleted = model.slides.filter((slide) => slide && !staying.has(slide.id!)) as SaveRecord[]
    update.deletedSlideIds = deleted.map(({ id }) => id!)

    const read = await Promise.all(
      slideFiles.filter(isPresent).map(async ({ url = '', hash, path }): Promise<ChangedRecord[]> => {
        const oldFile = current.files.find((file) => file.hash === hash)
        if (oldFile && model.slides[slideNumberOf(oldFile.path)]) return []
        const saveInfo = await this.getUpdatedSlideFileParseTask(url, referenceManager, update).catch((error) => {
          unlessDamaged(error)
          const id = board.slides[slideNumberOf(path)]
          if (!id) throw error
          delete update.model.opened![id]
          return unreadSlide(id, board)
        })
        const index = board.slides.indexOf(saveInfo.id!)
        if (index >= 0) slides[index] = saveInfo
        return [{ saveInfo, operateType: oldSlides.has(saveInfo.id) ? FileOptType.Modify : FileOptType.Added }]
      }),
    )
    update.delta.slides = [
      ...read.flat(),
      ...deleted.map((saveInfo) => ({ saveInfo, operateType: FileOptType.Deleted })),
    ]
  }

  private async getUpdatedSlideFileParseTask(
    url: string,
    referenceManager: IReferenceManager,
    { links, model }: ReadUpdate,
  ) {
    try {
      const { xml, node } = await this.fileParser.fetchPart(url)
      const { Id: slideId } = node.Slide as { Id: string }
      const parseService = this.getParseService(referenceManager, links, slideId)
      const record = parseWithErrorHandler(() => SlideSaveInfoParser.parse(node as never, { parseService }))
      noteLinks(xml, parseService)
      model.opened![slideId] = { xml, record }
      return record
    } catch (error) {
      this.logger.error('parse slide error: ', error)
      throw error
    }
  }

  private getParseService(
    referenceManager: IReferenceManager,
    links: ReadUpdate['links'],
    owner: string,
  ): ParseService {
    const slideReferenceManager = new SlideLinks()
    links.set(owner, slideReferenceManager)
    return { saveInfo: this.saveInfoService, referenceManager, slideReferenceManager }
  }
}

/** What is damaged doesn't keep the rest of the version away. */
function unlessDamaged(error: CoursewareError): undefined {
  if (!isDamaged(error)) throw error
}

interface SlideUpdate {
  update: ReadUpdate
  current: CompoundDocument
  model: StorageModel
  referenceManager: IReferenceManager
}

function isPresent(file: CoursewareFile | undefined): file is CoursewareFile {
  return file !== undefined && file.optType !== FileOptType.Deleted
}
