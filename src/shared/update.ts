export interface UpdateCheckResult {
  /** "force": this version is no longer supported. "restart": an update is installed and waits for a restart. */
  action: 'newest' | 'update' | 'force' | 'restart'
  targetVersion: string
  /** Release notes, one line each. */
  versionDesc: string
  /** True: the classroom service downloads and installs. False: the user fetches an installer from `downloadUrl`. */
  isDelta: boolean
  downloadUrl: string
}

export interface UpdateProgress {
  stage: 'download' | 'setup'
  /** Percent of the stage, which is finished at exactly 100. */
  progress: number
  /** Set when the stage failed. */
  errorMessage?: string
}

export interface UpdateStatus {
  isUpdating: boolean
  /** Absent when nothing has run. */
  progress?: UpdateProgress
}
