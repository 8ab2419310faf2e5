/*
 * Draws the floating window of a dictation and passes clicks, taps and drags on to the player. The
 * window component alone subscribes to the player's state. The views below it call
 * player.getState() while they render, so they stay current only because a change of state renders
 * the window and, through it, them. The dictation status picks the view; the modal status picks
 * size and position. The window never removes itself: closing ends in onEnd, which the opener
 * supplies.
 */
import { useRef, useSyncExternalStore } from 'react'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { CrossIcon } from '../../../ui/icons'
import { useFloatingPlace } from '../../../ui/useFloatingPlace'
import { usePressShield } from '../../../ui/usePressShield'
import { EnterFullscreenIcon, PauseIcon, PlayIcon } from '../../media/player/playerIcons'
import { DictationStatus } from '../DictationCardModel'
import { AnswersIcon, HeadphonesIcon, ListenAgainIcon } from '../dictationIcons'
import { dictationNetworkErrorModal } from '../dictationNetworkErrorModal'
import { showAnswer } from './DictationAnswerList'
import { DictationButton } from './DictationButton'
import { confirmDictation } from './DictationConfirmModal'
import { DictationModalStatus, DictationPlayState, type DictationPlayer } from './DictationPlayer'
import { DictationProgress } from './DictationProgress'
import { DictationPopupVolume, DictationVolumePanel } from './DictationVolumePanel'
import './dictationModal.css'

const NORMAL_SIZE = { width: 468, height: 340 }
const SIMPLE_SIZE = { width: 468, height: 228 }

interface PlayerProps {
  player: DictationPlayer
}

/** The window of a running dictation. */
export function MovableDictationModal({ player, onEnd }: PlayerProps & { onEnd(): void }) {
  // Both functions are handed over bare, so they must work without a receiver. getState also has
  // to return the same object until something changes, as React would otherwise render again and
  // again.
  const { dictationStatus, modalStatus } = useSyncExternalStore(player.subscribe, player.getState)
  const slideService = useService(ISlideService)
  // The hook gets the normal size in every modal status. Of its result, place supplies left and
  // top, and the rest is spread on the box as its drag props.
  const { place, ...drag } = useFloatingPlace(NORMAL_SIZE, {
    onTap: () => player.tap(),
    // With the timer stopped, the window doesn't shrink in the middle of a drag.
    onDragStart: () => player.stopModalTimer(),
    onDragEnd: () => player.drop(),
  })
  const box = useRef<HTMLDivElement>(null)
  usePressShield(box)

  // Only a dictation whose words are being read asks before it is given up. During the volume
  // check, the announcement and the end, closing takes effect at once.
  const close = () => {
    if (dictationStatus === DictationStatus.DICTATION) confirmDictation('BREAKOFF', onEnd)
    else onEnd()
  }
  const isFull = modalStatus === DictationModalStatus.FULLSCREEN
  // Full screen takes the scaled size of the slide and is fixed at the top left corner, so the
  // dragged place is ignored until the window leaves that status.
  const size = isFull
    ? slideService.getScaleSize()
    : modalStatus === DictationModalStatus.SIMPLE
      ? SIMPLE_SIZE
      : NORMAL_SIZE
  return (
    <div
      ref={box}
      className={`orvu__dictation-modal ${modalStatus.toLowerCase()}`}
      style={{ ...size, ...(isFull ? { position: 'fixed', left: 0, top: 0 } : { left: place.x, top: place.y }) }}
      {...drag}
    >
      <header className="modal-header">
        <HeadphonesIcon className="i-listen" />
        <span className="modal-title">听写</span>
        <DictationPopupVolume player={player} />
        <button type="button" aria-label="关闭" onClick={close}>
          <CrossIcon width={20} height={20} />
        </button>
      </header>
      <div className="orvu__dictation">
        <StatusView player={player} />
      </div>
    </div>
  )
}

/**
 * Each status has a component of its own, so a change of status unmounts the old view. There is no
 * default case: a new status needs its own case here.
 */
function StatusView({ player }: PlayerProps) {
  switch (player.getState().dictationStatus) {
    case DictationStatus.VOLUME:
      return <VolumeCheck player={player} />
    case DictationStatus.PREPARE:
      return <Announcement player={player} />
    case DictationStatus.DICTATION:
      return <WordReading player={player} />
    case DictationStatus.END:
      return <DictationEnd player={player} />
  }
}

function VolumeCheck({ player }: PlayerProps) {
  // The start button is hidden by visibility until the prompt has ended. It keeps its space, so
  // nothing moves when it appears, and it can't be clicked before.
  const hasHeardPrompt = player.getState().playState === DictationPlayState.END
  return (
    <>
      <h3 className="dictation-title">听写即将开始，请确认音量大小</h3>
      <DictationVolumePanel player={player} />
      <div className="opt" style={{ visibility: hasHeardPrompt ? 'visible' : 'hidden' }}>
        <button type="button" className="btn-play" aria-label="开始" onClick={() => player.playDictation()}>
          <PlayIcon width={24} height={24} />
        </button>
      </div>
    </>
  )
}

/**
 * The captions serve as React keys too and must therefore differ from each other.
 */
function Announcement({ player }: PlayerProps) {
  const { count, settingInfo } = player.model.data.getSome(['count', 'settingInfo'])
  return (
    <>
      <h3 className="dictation-title">听写开始</h3>
      <dl className="dictation-info">
        {[
          { caption: '单词数量', value: count },
          { caption: '朗读次数', value: settingInfo.readingFrequency },
          { caption: '书写时间', value: `${settingInfo.readingInterval}s` },
        ].map(({ caption, value }) => (
          <div key={caption}>
            <dt>{caption}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <div className="opt">
        <PauseButton player={player} />
      </div>
    </>
  )
}

function WordReading({ player }: PlayerProps) {
  // In the simple window there are no buttons. The normal one has full screen and pause while
  // playing, and only the button to go on while paused. In full screen there is just the one
  // button from PauseButton.
  const { playState, modalStatus } = player.getState()
  const isPlaying = playState === DictationPlayState.PLAY
  return (
    <>
      <h3 className="dictation-title">{isPlaying ? '正在听写' : '暂停中'}</h3>
      <DictationProgress player={player} />
      {modalStatus !== DictationModalStatus.SIMPLE && (
        <div className="opt">
          {isPlaying && modalStatus === DictationModalStatus.NORMAL && (
            <DictationButton icon={EnterFullscreenIcon} text="全屏" onClick={() => player.setFullScreen()} />
          )}
          <PauseButton player={player} />
        </div>
      )}
    </>
  )
}

function PauseButton({ player }: PlayerProps) {
  // Any play state other than PLAY offers to go on, not just a pause.
  if (player.getState().playState === DictationPlayState.PLAY)
    return <DictationButton icon={PauseIcon} text="暂停" onClick={() => player.pause()} />
  return <DictationButton icon={PlayIcon} text="继续" onClick={() => player.play()} />
}

function DictationEnd({ player }: PlayerProps) {
  // Starts over with the announcement and skips the volume check. The network is asked first
  // because the readings are played from web addresses; onLine being true only means that the
  // device has some connection.
  const listenAgain = () => {
    if (navigator.onLine) player.playDictation()
    else dictationNetworkErrorModal.showNetworkError()
  }
  return (
    <>
      <h3 className="dictation-ended">听写结束</h3>
      <div className="opt">
        <DictationButton icon={ListenAgainIcon} text="重新听写" onClick={listenAgain} />
        <DictationButton icon={AnswersIcon} text="公布答案" onClick={() => showAnswer(player.model)} />
      </div>
    </>
  )
}
