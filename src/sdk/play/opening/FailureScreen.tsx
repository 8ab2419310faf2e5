import { translate } from '../../kernel/i18n/translate'
import type { CoursewareError } from '../../kernel/ids/IStorageService'
import { CoursewareErrorCode, isConnectionFailure, isDamaged } from '../../package/coursewareErrors'
import { showView } from '../containerView'
import { BrokenSlide, LostCloud } from './failurePictures'
import './FailureScreen.css'

const FAILURE_ID = 'orvu__failure-render'

interface Failure {
  kind: 'link_failure' | 'fetchData_failure'
  message: string
  canReload?: boolean
}

const failures: Record<number, Failure> = {
  [CoursewareErrorCode.empty]: { kind: 'link_failure', message: 'courseware_empty' },
  [CoursewareErrorCode.encrypted]: { kind: 'link_failure', message: 'courseware_encrypted' },
  4001: { kind: 'link_failure', message: 'auth_failure' },
  4118: { kind: 'link_failure', message: 'link_expired' },
  4130: { kind: 'link_failure', message: 'link_expired' },
  4062: { kind: 'link_failure', message: 'courseware_load_failure', canReload: true },
  4101: { kind: 'link_failure', message: 'courseware_not_found' },
}
const noConnection: Failure = { kind: 'fetchData_failure', message: 'connection_failure', canReload: true }

function FailureScreen({ kind, message, canReload }: Failure) {
  const text = translate(`orvu:${message}`)
  const reload = canReload && (
    <button type="button" className="btn-load-again" onClick={() => location.reload()}>
      {translate('orvu:reload')}
    </button>
  )
  return (
    <div id={FAILURE_ID} className={`failure ${kind}`} role="alert">
      <div className="failure_content">
        <div className="failure_icon">{kind === 'link_failure' ? <BrokenSlide /> : <LostCloud />}</div>
        <div className="failure_pc_content">
          <p>{text}</p>
          {reload}
        </div>
        <p className="failure_mobile_text line1">{text}</p>
        <p className="failure_mobile_text line2">{reload}</p>
      </div>
      <div className="failure_foot">
        <div className="failure_foot_line" />
        <div className="failure_foot_icon" />
        <div className="failure_foot_line" />
      </div>
    </div>
  )
}

const damaged: Failure = { kind: 'link_failure', message: 'courseware_damaged' }
const failedOtherwise = failures[4062]

function failureOf(error: Partial<CoursewareError>): Failure {
  const known = failures[error.error_code ?? -1]
  if (known) return known
  if (isConnectionFailure(error)) return noConnection
  return isDamaged(error) ? damaged : failedOtherwise
}

/** A screen that is there already stays, whatever went wrong since. */
export function renderFailureScreen(container: HTMLElement, error: Partial<CoursewareError> = {}) {
  if (!document.getElementById(FAILURE_ID)) showView(container, <FailureScreen {...failureOf(error)} />)
}
