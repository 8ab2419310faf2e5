import { orvuDepsContainer } from '../../../kernel/di/container'
import type { Command } from '../../../kernel/ids/ICommandService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { findElement } from './findElement'

/** `progress` is a part of the whole from 0 to 1, `duration` the length in seconds. */
interface MediaController {
  play(position: { progress?: number; duration?: number }): unknown
  pause(position: { progress?: number; duration?: number }): unknown
  goto(position: { progress?: number }): unknown
  changeVolume(sound: { volume?: number; muted?: boolean }): unknown
  changePlayerVolume(sound: { volume?: number; muted?: boolean }): unknown
}

interface MediaParams {
  elementId: string
  /** Any other one sets the volume. */
  type: 'play' | 'pause' | 'seeking' | (string & {})
  progress?: number
  duration?: number
  volume?: number
  muted?: boolean
}

/** Lets a remote control play a video or a sound of the current slide. */
export class MediaCommand implements Command {
  execute(params: MediaParams) {
    // Whoever holds the remote control can't do anything about a failure.
    this.control(params).catch((error: unknown) => {
      orvuDepsContainer.get(ILogService).error('media command error: ', error)
    })
  }

  /** Browsers may refuse to play, and say so only later. */
  private async control({ elementId, type, progress, duration, volume, muted }: MediaParams) {
    const types = ['Video', 'Audio']
    const media = findElement<MediaController>({ elementId, types, otherType: '不是多媒体类型' })
    if (!media) return
    if (type === 'play') await Promise.all([media.play({ progress, duration }), media.goto({ progress })])
    else if (type === 'pause') await media.pause({ progress, duration })
    else if (type === 'seeking') await media.goto({ progress })
    else {
      media.changeVolume({ volume, muted })
      media.changePlayerVolume({ volume, muted })
    }
  }
}
