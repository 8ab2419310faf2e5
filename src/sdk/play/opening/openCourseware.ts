import { errorEventBus } from '../../kernel/base/errorEventBus'
import type { DataProvider, SdkConfig } from '../../kernel/config/SdkConfig'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { ICoursewareService } from '../../kernel/ids/ICoursewareService'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import type { CoursewareError } from '../../kernel/ids/IStorageService'
import { removeView } from '../containerView'
import { renderFailureScreen } from './FailureScreen'

/** What hosts hear when a courseware can't be opened. */
export interface ErrorCaptureReport {
  scope: 'openCourseware'
  /** Missing when something else than the opening itself went wrong. */
  category?: CoursewareError['category']
  /** -1 when the failure has no code. */
  error_code: number
  error?: unknown
}

/** Makes the stage out of the provider's courseware. Tells of a failure on the screen and to the host, and never rejects. */
export async function openCourseware(
  { container }: Pick<SdkConfig, 'container'>,
  provider: DataProvider = orvuDepsContainer.get(IConfigService).getDataProvider(),
): Promise<boolean> {
  try {
    const error = await open(container, provider)
    if (!error) return true
    reportFailure(container, error)
  } catch (exception) {
    orvuDepsContainer.get(ILogService).getLogger(LoggerName.ORVU_PLAY).error('The stage could not be made.', exception)
    reportFailure(container)
  }
  return false
}

/** Gives the reason when the courseware service could not open it. */
async function open(container: HTMLElement, provider: DataProvider): Promise<CoursewareError | undefined> {
  const initDataProvider = orvuDepsContainer.get(IInitDataProvider)
  // The stage shows the courseware before this one until now, and its views end with what they were made from.
  const forgetLast = () => {
    removeView(container)
    orvuDepsContainer.get(IInitDataService).clear()
  }
  if (provider.type === 'model') {
    forgetLast()
    await initDataProvider.buildWithSaveInfoData(provider)
    return undefined
  }
  const { isSuccess, error } = await orvuDepsContainer.get(ICoursewareService).open(provider)
  if (!isSuccess) return (error ?? {}) as CoursewareError
  forgetLast()
  initDataProvider.build(provider)
  return undefined
}

function reportFailure(container: HTMLElement, failure: Partial<CoursewareError> = {}) {
  const { category, error_code, error } = failure
  const code = error_code || -1
  renderFailureScreen(container, failure)
  const report: ErrorCaptureReport = { scope: 'openCourseware', category, error_code: code, error }
  errorEventBus.report('ErrorCapture', report)
}
