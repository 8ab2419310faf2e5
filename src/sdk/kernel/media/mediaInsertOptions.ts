import type { Point, Size } from '../base/PositionInfo'
import { serviceAccessor } from '../di/serviceAccessor'
import { blobToDataUrl, getImageWH } from '../utils/pictures'
import { emptyMedia } from './createMediaElement'
import { OptionMode } from './OptionMode'

const ONE_MB = 1024 * 1024

/** The courseware service makes these playable. Without its help only the first plays. */
const videoMimeTypes = ['video/mp4', 'video/webm', 'video/x-flv', 'video/3gpp', 'video/x-ms-wmv', 'video/x-msvideo']

const slideSize = () => serviceAccessor.slideService.getSize()

/** Which files may become elements, and how large these are at first. */
export const mediaInsertOptions = {
  ImageMineTypes: ['image/jpeg', 'image/png', 'image/gif', 'image/svg+xml', 'image/bmp'],
  ImageExtensionTypes: ['jpeg', 'jpg', 'png', 'gif', 'svg', 'bmp'],
  AudioMineTypes: ['audio/vnd.wave', 'audio/wav', 'audio/x-flac', 'audio/mpeg'],
  AudioExtensionTypes: ['wav', 'mp3', 'm4a', 'aac', 'ogg'],
  VideoExtensionTypes: ['mp4', 'flv', '3gp', 'wmv', 'mov', 'rmvb', 'mkv'],

  get VideoMineTypes(): string[] {
    const isTranscoding = new OptionMode().getOptions('orvu.options.transcodeLoading')
    return isTranscoding ? videoMimeTypes : videoMimeTypes.slice(0, 1)
  },

  getSupportMineTypes(): string[] {
    return [...this.ImageMineTypes, ...this.AudioMineTypes, ...this.VideoMineTypes]
  },

  getSupportExtensionTypes(): string[] {
    return [...this.ImageExtensionTypes, ...this.AudioExtensionTypes, ...this.VideoExtensionTypes]
  },

  /** Bytes. */
  MediaFileMaxSize: 50 * ONE_MB,
  /** For a video that doesn't tell its size. */
  MediaFileDefaultLimit: { width: 500, height: 282 } as Size,
  /** From one file to the next when several are inserted at once. */
  InsertMultiAudioFileOffset: { x: 50, y: 60 } as Point,
  InsertMultiMediaFileOffset: { x: 20, y: 20 } as Point,

  get MediaFileZoomLimit(): Size {
    return slideSize()
  },

  blob2base64: blobToDataUrl,
  getImageFileSize: getImageWH,

  /** By its content, whatever its name says. Nothing for an unknown type. */
  async getRealFileType(file: Blob): Promise<{ ext: string; mime: string } | undefined> {
    const { fileTypeFromBlob } = await import('file-type')
    return fileTypeFromBlob(file)
  },

  getVideoFileSize(url: string): Promise<Size> {
    const video = document.createElement('video')
    return new Promise((resolve) => {
      const finish = () => {
        const { videoWidth: width, videoHeight: height } = video
        resolve(width && height ? { width, height } : this.MediaFileDefaultLimit)
        emptyMedia(video)
      }
      video.addEventListener('loadedmetadata', finish, { once: true })
      video.addEventListener('error', finish, { once: true })
      video.src = url
    })
  },

  /** Makes what is too large touch the limit on one side. */
  adjustSize(width: number, height: number, maxWidth = slideSize().width, maxHeight = slideSize().height): Size {
    const excess = Math.max(1, width / maxWidth, height / maxHeight)
    return { width: width / excess, height: height / excess }
  },
}
