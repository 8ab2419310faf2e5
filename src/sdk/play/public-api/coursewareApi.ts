import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ICoursewareService, type SyncOptions } from '../../kernel/ids/ICoursewareService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import { forward } from './forward'

export function createCoursewareApi() {
  const coursewareService = orvuDepsContainer.get(ICoursewareService)
  const storageService = orvuDepsContainer.get(IStorageService)
  const configService = orvuDepsContainer.get(IConfigService)
  return {
    ...forward(coursewareService, ['isLocalChanged', 'onSyncEnd', 'replaceCoursewareSlides']),
    getCoursewareId: () => storageService.currentCourseware.cid,
    getCoursewareVersion: () => storageService.currentCourseware.version,

    /** Playing never changes the courseware at its service. */
    sync(options?: SyncOptions) {
      if (configService.isEditMode()) coursewareService.sync(options)
    },
  }
}
