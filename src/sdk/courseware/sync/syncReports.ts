import { errorClient } from '../../kernel/monitor/errorClient'
import { feMonitor } from '../../kernel/monitor/feMonitor'
import type { CoursewareError } from '../../kernel/ids/IStorageService'

interface SyncReport {
  kind: 'push' | 'pull'
  /** Of the courseware; each state of it is reported as failed once. */
  hash?: string
  version: number
  mode?: string
}

export class SyncReports {
  private syncFailHashSet = new Set<string>()

  reportFailure({ category, error_code, error }: CoursewareError, { hash = '', version, mode }: SyncReport) {
    if (globalThis.navigator?.onLine === false || this.syncFailHashSet.has(hash)) return
    this.syncFailHashSet.add(hash)
    const cause = error instanceof Error ? error.message : error
    const description = { version, mode, error_code, error: cause }
    feMonitor.pushEvent({ event: 'sync_failed', param: category, value: 1, description })
  }

  reportSuccess({ kind, version, mode }: SyncReport) {
    feMonitor.pushEvent({ event: 'sync_success', param: kind, value: 1, description: { version, mode } })
  }
}

export function reportSyncException({ category, error_code, error }: CoursewareError) {
  errorClient()?.captureException(error, { tags: { error_code, category1: 'SyncError', category2: category } })
}
