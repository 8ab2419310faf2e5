import type { CoursewareFileGroups } from '../coursewareFiles'
import type { CoursewareFile } from '../../kernel/ids/IStorageService'

/** Milliseconds by step. */
type Timing = Record<string, number>

/** How long each part of a package took, for the reports of open and save. */
class StorageTimingRecorder {
  private pathOfUrl = new Map<string, string>()
  private timings: Record<string, Timing> = {}

  init({ slideFiles, documentFile, boardFile, referenceFile }: CoursewareFileGroups<CoursewareFile>) {
    for (const file of [...slideFiles, documentFile, boardFile, referenceFile])
      if (file?.url) this.pathOfUrl.set(file.url, file.path)
  }

  /** For parts that were downloaded. Other addresses are ignored. */
  recordTiming(url: string | undefined, timing: Timing) {
    const path = this.pathOfUrl.get(url ?? '')
    if (path) this.recordSyncTiming(path, timing)
  }

  recordSyncTiming(path: string, timing: Timing) {
    this.timings[path] = { ...this.timings[path], ...timing }
  }

  /** Everything since the last call. */
  getTimingData(): Record<string, Timing> {
    const { timings } = this
    this.timings = {}
    return timings
  }
}

export const storageTimingRecorder = new StorageTimingRecorder()
