import type { ServiceId } from '../di/container'

export interface TranscodeResult {
  hasTranscoded: true
  isSuccess: boolean
  transcodedUrl?: string
}

export interface TranscodeRequest {
  /** A fresh id, by which the request can be withdrawn. */
  transcodeKey: string
  callback(result: TranscodeResult): void
}

/** Waits until the courseware service has made inserted media playable. */
export interface ITranscodeService {
  transcode(fileHash: string, request: TranscodeRequest): Promise<void>
  unRegister(fileHash: string, transcodeKey: string): void
}
export const ITranscodeService: ServiceId<ITranscodeService> = Symbol('ITranscodeService')
