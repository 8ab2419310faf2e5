import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { inject, injectable } from '../../kernel/di/container'
import { IBlobManager } from '../../kernel/ids/IBlobManager'
import type { ICoursewareComponentService, NewCoursewareComponent } from '../../kernel/ids/ICoursewareComponentService'
import type { OpenedCoursewareComponent } from '../../kernel/ids/ICoursewareComponentService'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import { ISaveInfoService } from '../../kernel/ids/ISaveInfoService'
import { FileType, type CoursewareError, type CoursewareFile } from '../../kernel/ids/IStorageService'
import { errorClient } from '../../kernel/monitor/errorClient'
import { feMonitor } from '../../kernel/monitor/feMonitor'
import { createOpenError, createSyncError, isCoursewareError } from '../../package/coursewareErrors'
import { nowDocumentTime } from '../../package/coursewareFiles'
import { CoursewareDocumentInfo } from '../../package/resources/CoursewareDocumentInfo'
import { collectUploadBlobs, uploadFiles } from '../upload/uploadFiles'
import { fetchComponentDetail, finishComponent, postComponentNew } from './componentApi'
import { ComponentStorage } from './ComponentStorage'

/** Files of components have types of their own. */
const ComponentFileType = { Document: 11, Resource: 12 }

@injectable()
export class CoursewareComponentService implements ICoursewareComponentService {
  private logger: Logger

  constructor(
    @inject(ILogService) private logService: ILogService,
    @inject(ISaveInfoService) private saveInfoService: ISaveInfoService,
    @inject(IBlobManager) private blobManager: IBlobManager,
  ) {
    this.logger = logService.getLogger(LoggerName.STORAGE)
  }

  async open(uid: string): Promise<OpenedCoursewareComponent> {
    try {
      const document = await fetchComponentDetail(uid)
      return { isSuccess: true, document, storageModel: await this.newStorage().open(document) }
    } catch (exception) {
      errorClient()?.captureException(exception)
      const error = isCoursewareError(exception) ? exception : createOpenError('UnknownError', exception)
      this.logger.error('打开课件组件失败：', error)
      return { isSuccess: false, error }
    }
  }

  async create(component: NewCoursewareComponent) {
    try {
      const document = await this.buildComponentDocument(component)
      const uid = await this.requestToCreate(document, component.componentId)
      return { isSuccess: Boolean(uid), uid: uid ?? '' }
    } catch (exception) {
      const error = isCoursewareError(exception) ? exception : createSyncError('PushUnknownError', exception)
      this.reportCreateResult(error)
      return { isSuccess: false, uid: '', error }
    }
  }

  private newStorage() {
    return new ComponentStorage(this.saveInfoService, this.blobManager, this.logService)
  }

  private async buildComponentDocument(component: NewCoursewareComponent) {
    const { componentName: name, componentType: type, componentId: uid = '', extraInfo = '', slides = [] } = component
    const saved = await this.newStorage().save({ slides, document: buildDocumentModel(name) })
    return { ...saved, type, name, uid, extraInfo: JSON.stringify(extraInfo), parentId: '' }
  }

  private async requestToCreate(document: { files: CoursewareFile[] }, oldUid = '') {
    for (const file of document.files)
      file.type = file.type === FileType.Document ? ComponentFileType.Document : ComponentFileType.Resource
    const { uid, needsUploads, policyList } = await postComponentNew(document)
    const entries = await collectUploadBlobs(needsUploads, document.files, this.blobManager)
    const uploaded = await uploadFiles({ policyList }, entries)
    await finishComponent({ oldUid, uid })
    this.logger.info('上传成功拉。。。', uid, oldUid, uploaded)
    return uid
  }

  private reportCreateResult({ category, error_code, error }: CoursewareError) {
    if (globalThis.navigator?.onLine === false) return
    this.logger.error('课件组件创建失败：', error)
    errorClient()?.captureException(error)
    const description = { error_code, error }
    feMonitor.pushEvent({ event: 'coursewareComponent_create_failed', param: category, value: 1, description })
  }
}

function buildDocumentModel(name: string): SaveRecord {
  const { client_version, document_version } = CoursewareDocumentInfo.getDocumentInfo()
  const now = nowDocumentTime()
  return {
    _type: 'Document',
    name,
    creator: '',
    lastModifiedBy: '',
    createdDateTime: now,
    modifiedDateTime: now,
    createdAppVersion: client_version,
    appVersion: client_version,
    createdDocumentVersion: document_version,
    documentVersion: document_version,
  }
}
