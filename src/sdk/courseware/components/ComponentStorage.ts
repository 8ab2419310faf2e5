import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IBlobManager } from '../../kernel/ids/IBlobManager'
import { LoggerName, type ILogService, type Logger } from '../../kernel/ids/ILogService'
import type { ISaveInfoService, ParseService } from '../../kernel/ids/ISaveInfoService'
import { FileType, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import { createSyncError } from '../../package/coursewareErrors'
import { classifyCoursewareFiles, CoursewareFilePaths, slideNumberOf } from '../../package/coursewareFiles'
import { CoursewareDocumentInfo } from '../../package/resources/CoursewareDocumentInfo'
import { ReferenceManager } from '../../package/resources/ReferenceManager'
import { noReferences, ReferenceProvider } from '../../package/resources/ReferenceProvider'
import { parseWithErrorHandler } from '../../package/storage/parseWithErrorHandler'
import { FileParser } from '../../package/xml/FileParser'
import { DocumentSaveInfoParser } from '../../save-info/document/DocumentSaveInfoParser'
import { ReferenceSaveInfoParser } from '../../save-info/document/referenceParsers'
import { SlideSaveInfoParser } from '../../save-info/document/SlideSaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'

/** For slides whose path has no number: they come last. */
const NO_NUMBER = 10_000

export interface ComponentRecords {
  document: SaveRecord
  reference: SaveRecord
  slides: SaveRecord[]
}

/** The package of one component. It has resources of its own, apart from those of the open courseware. */
export class ComponentStorage {
  private referenceManager = new ReferenceManager()
  private referenceProvider = new ReferenceProvider(this.referenceManager)
  private fileParser: FileParser
  private logger: Logger

  constructor(
    private saveInfoService: ISaveInfoService,
    blobManager: IBlobManager,
    logService: ILogService,
  ) {
    this.fileParser = new FileParser(blobManager)
    this.logger = logService.getLogger(LoggerName.STORAGE)
  }

  async open(detail: CompoundDocument): Promise<ComponentRecords> {
    const { documentFile, referenceFile, slideFiles } = classifyCoursewareFiles(detail.files)
    if (!documentFile) throw new Error('The files hold no component: its document is missing.')
    const parseService = this.getParseService()
    const [document, reference] = await Promise.all([
      this.read(documentFile, (node) => DocumentSaveInfoParser.parse(node as never)),
      referenceFile
        ? this.read(referenceFile, (node) => ReferenceSaveInfoParser.parse(node as never, { parseService }))
        : noReferences(),
    ])
    this.referenceManager.load(this.referenceProvider.readReference(detail.files, reference))
    const records = { document, reference, slides: await this.parseSlidesSync(slideFiles) }
    this.logger.info('课件组件解析完成： ', structuredClone(records), detail, this.referenceManager)
    return records
  }

  private async read<Result>({ url = '' }: CoursewareFile, parse: (node: StoredNode) => Result): Promise<Result> {
    const node = await this.fileParser.fetchAndRead(url)
    return parseWithErrorHandler(() => parse(node))
  }

  private async parseSlidesSync(files: CoursewareFile[]): Promise<SaveRecord[]> {
    const numberOf = (file: CoursewareFile, index: number) => {
      const number = slideNumberOf(file.path)
      return Number.isNaN(number) ? NO_NUMBER + index : number
    }
    const numbered = files.map((file, index) => ({ file, number: numberOf(file, index) }))
    numbered.sort((one, other) => one.number - other.number)
    const parseService = this.getParseService()
    return Promise.all(
      numbered.map(({ file }) => this.read(file, (node) => SlideSaveInfoParser.parse(node as never, { parseService }))),
    )
  }

  private getParseService(): ParseService {
    return { saveInfo: this.saveInfoService, referenceManager: this.referenceManager }
  }

  async save({ document, slides }: Pick<ComponentRecords, 'document' | 'slides'>) {
    try {
      const component = { files: [] as CoursewareFile[] }
      const parseService = this.getParseService()
      await Promise.all([
        this.write(component, CoursewareFilePaths.document, DocumentSaveInfoParser.deparse(document, { parseService })),
        ...slides.map((slide, index) => {
          this.logger.info('deparse slide: ', slide)
          const [path] = CoursewareFilePaths.slides(index)
          return this.write(component, path, SlideSaveInfoParser.deparse(slide, { parseService }))
        }),
      ])
      const { reference } = this.referenceProvider.buildReference([], component.files)
      for (const file of component.files)
        if (file.type === FileType.Resource) file.name = file.path.slice(file.path.indexOf('\\') + 1)
      const referenceNode = ReferenceSaveInfoParser.deparse(reference, { parseService })
      await this.write(component, CoursewareFilePaths.reference, referenceNode)
      CoursewareDocumentInfo.updateDocumentInfo(component)
      return component
    } catch (error) {
      this.logger.error('save storageModel error: ', error)
      throw createSyncError('BuildCourseware', error)
    }
  }

  private async write({ files }: { files: CoursewareFile[] }, path: string, node: StoredNode) {
    const saved = await this.fileParser.save(node, path)
    files.push({ ...saved, path, name: path.split('\\').at(-1), type: FileType.Document })
  }
}
