import { coursewareRequest } from '../../courseware/requests/coursewareRequest'
import type { Size } from '../../kernel/base/PositionInfo'

/** Addresses of pictures by the videos' keys at the courseware service. */
type VideoFrames = Record<string, { frameUrl?: string } | undefined>

/** `frameTime` in seconds. */
export async function fetchVideoFrames(key: string, frameTime: number, { width, height }: Size): Promise<VideoFrames> {
  const { data, error_code } = await coursewareRequest<VideoFrames>({
    method: 'POST',
    url: '/orvu/courseware-analysis/v1/courseware/video/frames',
    data: { videoFilekeys: [key], frameTime, turnWebp: false, w: width, h: height },
  })
  if (error_code) throw new Error(`The courseware service gave no picture of the video ${key}: ${error_code}.`)
  return data ?? {}
}

/** The picture that is shown right now, at its full size. Nothing before there is one. */
export function captureVideoFrame(video: HTMLVideoElement): Promise<Blob | null> {
  const canvas = document.createElement('canvas')
  canvas.width = video.videoWidth
  canvas.height = video.videoHeight
  canvas.getContext('2d')?.drawImage(video, 0, 0)
  return new Promise((resolve) => canvas.toBlob(resolve))
}
