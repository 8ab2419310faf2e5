import { useRef, useSyncExternalStore } from 'react'
import { useService } from '../../kernel/di/useService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { FontIcon } from '../../icons/FontIcon'
import { DialogHeader } from '../../ui/DialogHeader'
import { useFloatingPlace } from '../../ui/useFloatingPlace'
import { usePressShield } from '../../ui/usePressShield'
import {
  ClassroomTimer,
  digitsOf,
  TimerModalStatus,
  TimerPlayStatus,
  TimerStatus,
  TimerType,
  type TimerState,
} from './ClassroomTimer'
import './Timer.css'

const NORMAL_SIZE = { width: 604, height: 418 }
const COMPACT_SIZES = {
  [TimerType.COUNTDOWN]: { width: 532, height: 158 },
  [TimerType.CLOCK]: { width: 540, height: 132 },
}
const ALERT_SECONDS = 10

interface TimerModalProps {
  timer: ClassroomTimer
  onClose(): void
}

export function TimerModal({ timer, onClose }: TimerModalProps) {
  const state = useSyncExternalStore(timer.subscribe, timer.getState)
  const { modalStatus, timerType, timerStatus, playStatus, isTransparent } = state
  const slideService = useService(ISlideService)
  const isNormal = modalStatus === TimerModalStatus.NORMAL
  const isFull = modalStatus === TimerModalStatus.FULLSCREEN
  const isPlaying = playStatus === TimerPlayStatus.PLAY

  const release = () => {
    if (isNormal && isPlaying) timer.collapseLater()
  }
  const { place, ...drag } = useFloatingPlace(NORMAL_SIZE, {
    onPress: () => timer.stopCollapse(),
    onTap: () => (isNormal ? release() : timer.changeModalStatusToNormal()),
    onDragEnd: release,
  })
  const size = isFull ? slideService.getScaleSize() : isNormal ? NORMAL_SIZE : COMPACT_SIZES[timerType]

  const box = useRef<HTMLDivElement>(null)
  usePressShield(box)
  return (
    <div
      ref={box}
      className={`orvu-timer orvu-timer-${modalStatus.toLowerCase()}`}
      data-transparent={(modalStatus === TimerModalStatus.SIMPLE && isTransparent) || undefined}
      style={{ ...size, ...(isFull ? { position: 'fixed', left: 0, top: 0 } : { left: place.x, top: place.y }) }}
      {...drag}
    >
      {isNormal && (
        <>
          <DialogHeader title="计时器" onClose={onClose} />
          <div className="orvu-timer-tabs" role="tablist">
            {[
              { type: TimerType.COUNTDOWN, title: '倒计时' },
              { type: TimerType.CLOCK, title: '秒表' },
            ].map(({ type, title }) => (
              <button
                key={type}
                type="button"
                role="tab"
                aria-selected={type === timerType}
                onClick={() => timer.setTimerType(type)}
              >
                {title}
              </button>
            ))}
          </div>
        </>
      )}
      <TimeView state={state} timer={timer} />
      {modalStatus === TimerModalStatus.SIMPLE && (
        <button
          type="button"
          className="orvu-timer-transparency"
          aria-label={isTransparent ? '不透明' : '半透明'}
          // For the panel it would be a tap.
          onPointerDown={(event) => event.stopPropagation()}
          onPointerUp={(event) => event.stopPropagation()}
          onClick={() => timer.changeTransparentState()}
        >
          <FontIcon name={isTransparent ? 'circle' : 'circle-empty'} />
        </button>
      )}
      {isNormal && (
        <footer>
          <button type="button" disabled={!isPlaying} onClick={() => timer.setFullScreen()}>
            全屏
          </button>
          <button
            type="button"
            className="orvu-timer-play"
            disabled={timerStatus === TimerStatus.END}
            onClick={() => timer.changePlayStatus()}
          >
            {isPlaying ? '暂停' : '开始'}
          </button>
          <button type="button" onClick={() => timer.resetTime()}>
            重置
          </button>
        </footer>
      )}
    </div>
  )
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

function TimeView({ state, timer }: { state: TimerState; timer: ClassroomTimer }) {
  const { time, timerType, timerStatus, playStatus } = state
  if (timerType === TimerType.CLOCK)
    return (
      <div className="orvu-timer-time">
        {[Math.floor(time / 3600), Math.floor(time / 60) % 60, time % 60].map(twoDigits).join(':')}
      </div>
    )
  if (timerStatus === TimerStatus.END) return <div className="orvu-timer-ended">倒计时已结束</div>

  const isSettable = playStatus === TimerPlayStatus.PAUSE && timerStatus !== TimerStatus.COUNTING
  const isAlert = playStatus === TimerPlayStatus.PLAY && time <= ALERT_SECONDS
  return (
    <div className="orvu-timer-time" data-alert={isAlert || undefined}>
      {digitsOf(time).map((digit, index) => (
        <span key={index} className="orvu-timer-digit">
          {isSettable && (
            <button type="button" aria-label="增加" onClick={() => timer.changeDigit(index, 1)}>
              <FontIcon name="up-open" />
            </button>
          )}
          {digit}
          {isSettable && (
            <button type="button" aria-label="减少" onClick={() => timer.changeDigit(index, -1)}>
              <FontIcon name="down-open" />
            </button>
          )}
        </span>
      ))}
      <span className="orvu-timer-colon">:</span>
      <span className="orvu-timer-unit orvu-timer-minutes">分</span>
      <span className="orvu-timer-unit orvu-timer-seconds">秒</span>
    </div>
  )
}
