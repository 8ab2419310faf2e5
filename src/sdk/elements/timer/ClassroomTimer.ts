import { timerSoundPlayer, timerSounds } from './timerSoundPlayer'

export enum TimerModalStatus {
  NORMAL = 'NORMAL',
  SIMPLE = 'SIMPLE',
  FULLSCREEN = 'FULLSCREEN',
}

export enum TimerType {
  COUNTDOWN = 'COUNTDOWN',
  CLOCK = 'CLOCK',
}

export enum TimerPlayStatus {
  PLAY = 'PLAY',
  PAUSE = 'PAUSE',
}

export enum TimerStatus {
  READY = 'READY',
  /** Also while it is paused. */
  COUNTING = 'COUNTING',
  END = 'END',
}

export interface TimerState {
  modalStatus: TimerModalStatus
  timerType: TimerType
  playStatus: TimerPlayStatus
  timerStatus: TimerStatus
  /** In seconds. */
  time: number
  /** The countdown that was last set. */
  historyCountDownTime: number
  isTransparent: boolean
}

const DEFAULT_SECONDS = 300
const SECOND_MS = 1000
const COLLAPSE_MS = 5000
const WARNING_SECONDS = 3
const HISTORY_KEY = 'TIMER_HISTORY'
const TRANSPARENT_KEY = 'TIMER_TRANSPARENT_MODE'

/** Seconds that a digit of a countdown stands for, and the highest digit there. */
const countdownDigits = [
  { seconds: 600, highest: 5 },
  { seconds: 60, highest: 9 },
  { seconds: 10, highest: 5 },
  { seconds: 1, highest: 9 },
]

export function digitsOf(time: number): number[] {
  return countdownDigits.map(({ seconds, highest }) => Math.floor(time / seconds) % (highest + 1))
}

interface Shortcuts {
  enableShortcuts(): void
  disableShortcuts(): void
}

/** Counts down to a warning and an end sound, or up like a stopwatch. */
export class ClassroomTimer {
  private state: TimerState
  private listeners = new Set<() => void>()
  private tick?: ReturnType<typeof setTimeout>
  private collapse?: ReturnType<typeof setTimeout>

  /** The keys of the stage rest while the timer fills the slide. */
  constructor(private shortcuts: Shortcuts) {
    const time = Number(sessionStorage.getItem(HISTORY_KEY)) || DEFAULT_SECONDS
    this.state = {
      modalStatus: TimerModalStatus.NORMAL,
      timerType: TimerType.COUNTDOWN,
      playStatus: TimerPlayStatus.PAUSE,
      timerStatus: TimerStatus.READY,
      time,
      historyCountDownTime: time,
      isTransparent: false,
    }
  }

  getState = () => this.state

  subscribe = (listener: () => void) => {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  private set(change: Partial<TimerState>) {
    this.state = { ...this.state, ...change }
    for (const listener of this.listeners) listener()
  }

  // Time

  changePlayStatus() {
    if (this.state.playStatus === TimerPlayStatus.PLAY) {
      this.set({ playStatus: TimerPlayStatus.PAUSE })
      this.stop()
    } else if (this.state.timerType === TimerType.CLOCK) this.startClock()
    else this.startCountDown()
  }

  private startCountDown() {
    const { time, historyCountDownTime, timerStatus } = this.state
    if (timerStatus === TimerStatus.END || (time === 0 && historyCountDownTime === 0)) return
    sessionStorage.setItem(HISTORY_KEY, String(time))
    this.set({ timerStatus: TimerStatus.COUNTING, playStatus: TimerPlayStatus.PLAY })
    this.run(-1)
    this.collapseLater()
  }

  private startClock() {
    this.set({ timerStatus: TimerStatus.COUNTING, playStatus: TimerPlayStatus.PLAY })
    this.run(1)
    this.collapseLater()
  }

  /** By the clock: a busy page shows a second late, but loses none. */
  private run(step: 1 | -1) {
    const startTime = this.state.time
    const startedAt = performance.now()
    const passed = () => performance.now() - startedAt
    const showTime = () => {
      const { time } = this.state
      if (step < 0 && time === 0) return this.end()
      if (step < 0 && time <= WARNING_SECONDS) timerSoundPlayer.play({ src: timerSounds.warning })
      clearTimeout(this.tick)
      this.tick = setTimeout(
        () => {
          this.set({ time: Math.max(startTime + step * Math.floor(passed() / SECOND_MS), 0) })
          showTime()
        },
        SECOND_MS - (passed() % SECOND_MS),
      )
    }
    showTime()
  }

  private end() {
    this.stop()
    timerSoundPlayer.play({ src: timerSounds.ending })
    this.set({ timerStatus: TimerStatus.END, playStatus: TimerPlayStatus.PAUSE })
    if (this.state.modalStatus === TimerModalStatus.SIMPLE) this.changeModalStatusToNormal()
  }

  private stop() {
    clearTimeout(this.tick)
    this.stopCollapse()
    timerSoundPlayer.pause()
  }

  /** Back to the time that was set. */
  resetTime() {
    const { timerType, historyCountDownTime } = this.state
    this.stop()
    this.set({
      time: timerType === TimerType.COUNTDOWN ? historyCountDownTime : 0,
      playStatus: TimerPlayStatus.PAUSE,
      timerStatus: TimerStatus.READY,
    })
  }

  setTimerType(timerType: TimerType) {
    if (timerType === this.state.timerType) return
    this.set({ timerType })
    this.resetTime()
  }

  /** Digits turn round at their ends. */
  changeDigit(index: number, step: 1 | -1) {
    const digits = digitsOf(this.state.time)
    const values = countdownDigits[index].highest + 1
    digits[index] = (digits[index] + step + values) % values
    const time = digits.reduce((sum, digit, place) => sum + digit * countdownDigits[place].seconds, 0)
    this.set({ time, historyCountDownTime: time })
  }

  // The panel

  /** A running timer gets out of the way. */
  collapseLater() {
    this.collapse ??= setTimeout(() => {
      this.collapse = undefined
      if (this.state.modalStatus !== TimerModalStatus.NORMAL) return
      const isTransparent = sessionStorage.getItem(TRANSPARENT_KEY)?.toLowerCase() === 'true'
      this.set({ modalStatus: TimerModalStatus.SIMPLE, isTransparent })
    }, COLLAPSE_MS)
  }

  stopCollapse() {
    clearTimeout(this.collapse)
    this.collapse = undefined
  }

  changeModalStatusToNormal() {
    if (this.state.modalStatus === TimerModalStatus.FULLSCREEN) this.shortcuts.enableShortcuts()
    this.set({ modalStatus: TimerModalStatus.NORMAL, isTransparent: false })
    if (this.state.playStatus === TimerPlayStatus.PLAY) this.collapseLater()
  }

  setFullScreen() {
    if (this.state.playStatus !== TimerPlayStatus.PLAY) return
    this.stopCollapse()
    this.shortcuts.disableShortcuts()
    this.set({ modalStatus: TimerModalStatus.FULLSCREEN })
  }

  changeTransparentState() {
    const isTransparent = !this.state.isTransparent
    sessionStorage.setItem(TRANSPARENT_KEY, String(isTransparent))
    this.set({ isTransparent })
  }

  dispose() {
    this.stop()
    if (this.state.modalStatus === TimerModalStatus.FULLSCREEN) this.shortcuts.enableShortcuts()
  }
}
