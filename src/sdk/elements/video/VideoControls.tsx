import { useEffect, useState, type RefObject } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import { useService } from '../../kernel/di/useService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { FilePlayer } from '../media/player/FilePlayer'
import type { MediaPlayer } from '../media/player/MediaPlayer'
import {
  PlaybackFailure,
  PlayButton,
  PlayerButton,
  PlayerTimes,
  ProgressBar,
  VolumeControls,
} from '../media/player/PlayerControls'
import { CaptureIcon, EnterFullscreenIcon, LeaveFullscreenIcon } from '../media/player/playerIcons'
import { MarkButton, PlayPoints } from '../media/player/PlayPoints'
import { usePlayback } from '../media/player/usePlayback'
import { captureVideoFrame } from './videoFrames'
import type { VideoModel } from './VideoModel'

interface VideoControlsProps {
  model: VideoModel
  player: MediaPlayer
  /** What fills the screen in full screen. */
  box: RefObject<HTMLElement>
}

export function VideoControls({ model, player, box }: VideoControlsProps) {
  usePlayback(player)
  if (player.failed)
    return (
      <div className="orvu__video-failure">
        <PlaybackFailure player={player} />
      </div>
    )
  return (
    <>
      {player.waiting && (
        <div className="video_mask">
          <img src={sdkAssets.orvu_images_picture_loading} alt="" />
        </div>
      )}
      <div className="orvu__video-controls">
        <PlayPoints model={model} player={player} />
        <div className="orvu__controls-row">
          <PlayButton player={player} />
          <ProgressBar player={player} />
          <PlayerTimes player={player} />
          <VolumeControls player={player} />
          {model.ctrlElement.isInEditMode() && <MarkButton model={model} player={player} />}
          {player instanceof FilePlayer && <CaptureButton player={player} />}
          {model.data.get('fullscreen') !== false && <FullscreenButton box={box} />}
        </div>
      </div>
    </>
  )
}

/** Puts the picture that shows right now onto the slide. */
function CaptureButton({ player }: { player: FilePlayer }) {
  const slideService = useService(ISlideService)
  const capture = async () => {
    const picture = await captureVideoFrame(player.media as HTMLVideoElement)
    if (picture) await slideService.insertPicture(new File([picture], `${Date.now()}.png`, { type: picture.type }))
  }
  return (
    <PlayerButton label="截图" isDisabled={player.currentTime === 0} onClick={() => void capture()}>
      <CaptureIcon />
    </PlayerButton>
  )
}

function FullscreenButton({ box }: Pick<VideoControlsProps, 'box'>) {
  const stageService = useService(IStageService)
  const [isFullscreen, setIsFullscreen] = useState(false)
  useEffect(() => {
    const node = box.current!
    let isShown = false
    const follow = () => {
      if (isShown === (document.fullscreenElement === node)) return
      isShown = !isShown
      setIsFullscreen(isShown)
      stageService.emitElementFullscreenChange(isShown)
    }
    document.addEventListener('fullscreenchange', follow)
    return () => {
      document.removeEventListener('fullscreenchange', follow)
      // The slide may change in full screen, which ends with the video.
      if (isShown) stageService.emitElementFullscreenChange(false)
    }
  }, [box, stageService])

  const toggle = () => void (isFullscreen ? document.exitFullscreen() : box.current!.requestFullscreen())
  return (
    <PlayerButton label={isFullscreen ? '退出全屏' : '全屏'} onClick={toggle}>
      {isFullscreen ? <LeaveFullscreenIcon /> : <EnterFullscreenIcon />}
    </PlayerButton>
  )
}
