import type { ReactNode } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import type { MediaPlayer } from '../media/player/MediaPlayer'
import {
  PlaybackFailure,
  PlayButton,
  PlayerButton,
  PlayerTimes,
  ProgressBar,
  VolumeControls,
} from '../media/player/PlayerControls'
import { CollapseIcon, ExpandIcon, PlayIcon, SoundIcon } from '../media/player/playerIcons'
import { MarkButton, PlayPoints } from '../media/player/PlayPoints'
import { useCurrentPlayer, usePlayback } from '../media/player/usePlayback'
import { useIsStill } from '../media/useIsStill'
import { useTranscoding } from '../media/useTranscoding'
import type { AudioModel } from './AudioModel'
import { CAPSULE_HEIGHT, capsuleWidth } from './capsule'
import { useAudioPlayer } from './useAudioPlayer'
import './audio.css'

interface AudioViewProps {
  model: AudioModel
}

export function AudioRenderer({ model }: AudioViewProps) {
  const isStill = useIsStill()
  return isStill ? <AudioPureRenderer model={model} /> : <AudioPlayerView model={model} />
}

function AudioPlayerView({ model }: AudioViewProps) {
  const isReady = useTranscoding(model)
  useAudioPlayer(model, isReady)
  const player = useCurrentPlayer(model)
  return (
    <>
      {!isReady && (
        <div className="audio_transcode_mask">
          <img className="audio_transcoding_mask_loading" src={sdkAssets.orvu_images_common_loading_white} alt="" />
        </div>
      )}
      <Capsule model={model} id={`id-${model.id}`}>
        {player && <AudioControls model={model} player={player} />}
      </Capsule>
    </>
  )
}

function AudioControls({ model, player }: AudioViewProps & { player: MediaPlayer }) {
  usePlayback(player)
  const isExpanded = model.data.get('expanded')
  return (
    <div className="orvu__audio-controls">
      <PlayButton player={player} className="orvu__audio-btn-play" />
      {isExpanded && (
        <div className="orvu__controls-container">
          {player.failed ? (
            <PlaybackFailure player={player} />
          ) : (
            <>
              <div className="orvu__controls-row">
                <ProgressBar player={player} />
                <PlayerTimes player={player} />
                <VolumeControls player={player} />
                {model.ctrlElement.isInEditMode() && <MarkButton model={model} player={player} />}
              </div>
              <PlayPoints model={model} player={player} />
            </>
          )}
        </div>
      )}
      {player.failed && !isExpanded && (
        <span role="alert" className="orvu__audio-failure">
          无法播放
        </span>
      )}
      <PlayerButton
        label={isExpanded ? '收起' : '展开'}
        className="orvu__audio-btn-expand"
        onClick={() => model.ctrlElement.switchExpanded()}
      >
        {isExpanded ? <CollapseIcon /> : <ExpandIcon />}
      </PlayerButton>
    </div>
  )
}

/** For thumbnails and previews. */
export function AudioPureRenderer({ model }: AudioViewProps) {
  const isExpanded = model.data.get('expanded')
  return (
    <Capsule model={model}>
      <div className="orvu__audio-controls">
        <span className="orvu__player-button orvu__audio-btn-play">
          <PlayIcon />
        </span>
        {isExpanded && (
          <div className="orvu__controls-container">
            <div className="orvu__controls-row">
              <span className="orvu__audio-still-progress" />
              <span className="orvu__player-times">00:00 / 00:00</span>
              <SoundIcon />
            </div>
          </div>
        )}
        <span className="orvu__player-button orvu__audio-btn-expand">
          {isExpanded ? <CollapseIcon /> : <ExpandIcon />}
        </span>
      </div>
    </Capsule>
  )
}

function Capsule({ model: { data }, id, children }: AudioViewProps & { id?: string; children: ReactNode }) {
  const { expanded, width } = data.getSome(['expanded', 'width'])
  const ownWidth = capsuleWidth(expanded)
  return (
    <div
      id={id}
      className={`orvu__audio ${expanded ? '' : 'orvu__audio-collapse'}`}
      style={{ width: ownWidth, height: CAPSULE_HEIGHT, transform: `scale(${width / ownWidth})` }}
    >
      {children}
    </div>
  )
}
