import { coursewareRequest } from '../../courseware/requests/coursewareRequest'
import { inject, injectable } from '../../kernel/di/container'
import { ICoursewareService } from '../../kernel/ids/ICoursewareService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import type { ITranscodeService, TranscodeRequest, TranscodeResult } from '../../kernel/ids/ITranscodeService'

const POLL_AFTER_MS = 2000
const RETRY_AFTER_MS = 10_000

const FAILED = -1
/** The file is playable as it is, or has been made so. */
const finished = [100, -2]

/** While the page is offline there is no reply at all. */
const OFFLINE = 10_000

async function fetchTranscodeProgress(hash: string): Promise<{ mp4Url?: string; progress?: number }> {
  const { data, error_code } = await coursewareRequest({
    method: 'GET',
    url: '/orvu/api/v1/courseware/file/mp4/progress/hash',
    params: { hash },
  })
  if (error_code === OFFLINE) throw new Error('The page is offline.')
  return data ?? {}
}

/** Asks once for each file, whatever the number of elements that play it, and remembers the outcome. */
@injectable()
export class TranscodeService implements ITranscodeService {
  private transcodeResultCache = new Map<string, TranscodeResult>()
  private pendingTranscodeUpdateReq = new Map<string, TranscodeRequest[]>()

  constructor(
    @inject(IStorageService) private storageService: IStorageService,
    @inject(ICoursewareService) private coursewareServices: ICoursewareService,
  ) {}

  async transcode(hash: string, request: TranscodeRequest) {
    const result = this.transcodeResultCache.get(hash)
    const waiting = this.pendingTranscodeUpdateReq.get(hash)
    if (result) request.callback(result)
    else if (waiting) waiting.push(request)
    else {
      this.pendingTranscodeUpdateReq.set(hash, [request])
      this.requestToTranscode(hash)
    }
  }

  /** The file is still being followed, for whoever asks next. */
  unRegister(hash: string, transcodeKey: string) {
    const waiting = this.pendingTranscodeUpdateReq.get(hash)
    if (!waiting) return
    const others = waiting.filter((request) => request.transcodeKey !== transcodeKey)
    this.pendingTranscodeUpdateReq.set(hash, others)
  }

  /** The service can only transcode what it has. */
  private requestToTranscode(hash: string) {
    const follow = () => void this.requestTranscodeProgress(hash)
    // A courseware of which only some slides were opened isn't saved from here.
    const { usePartialSlides } = this.storageService.currentCourseware
    if (this.checkFileUploaded(hash) || usePartialSlides) follow()
    else this.coursewareServices.sync({ isForceSync: true, cb: follow })
  }

  private checkFileUploaded(hash: string) {
    return this.storageService.currentCourseware.files.some((file) => file.hash === hash && file.name)
  }

  private async requestTranscodeProgress(hash: string) {
    const askAgain = (delay: number) => void setTimeout(() => this.requestTranscodeProgress(hash), delay)
    // The connection may be gone for a while; the views show that they wait.
    const reply = await fetchTranscodeProgress(hash).catch(() => undefined)
    if (!reply) return askAgain(RETRY_AFTER_MS)

    const { mp4Url, progress = FAILED } = reply
    const isSuccess = finished.includes(progress)
    if (!isSuccess && progress !== FAILED) return askAgain(POLL_AFTER_MS)
    this.finishTranscode(hash, { hasTranscoded: true, isSuccess, transcodedUrl: mp4Url })
  }

  private finishTranscode(hash: string, result: TranscodeResult) {
    this.transcodeResultCache.set(hash, result)
    const waiting = this.pendingTranscodeUpdateReq.get(hash) ?? []
    this.pendingTranscodeUpdateReq.delete(hash)
    for (const { callback } of waiting) callback(result)
  }
}
