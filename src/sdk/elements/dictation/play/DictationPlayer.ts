/*
 * Runs a dictation as a chain of callbacks: the end of a clip starts the next clip or the time for
 * writing, and the end of that time starts the next word. Its state is an immutable object that is
 * replaced on every change and announced to subscribers. One ClipPlayer carries the course, a
 * second one plays volume samples, and two countdowns time the writing and the shrinking of the
 * window. The owner begins with checkVolume or playDictation and has to call dispose at the end.
 */
import { Disposable } from '../../../kernel/base/Disposable'
import { Emitter } from '../../../kernel/base/Emitter'
import { DictationStatus, type DictationCardModel } from '../DictationCardModel'
import { dictationEvents } from '../dictationEvents'
import { ClipPlayer } from './ClipPlayer'
import { Countdown } from './Countdown'
import { getPrepareAudioList, getWordAudioList, helloUrl, promptUrl } from './dictationClips'

/**
 * The pause method acts only in PLAY and the play method only in PAUSE, so END ignores both.
 */
export enum DictationPlayState {
  PLAY = 'PLAY',
  PAUSE = 'PAUSE',
  END = 'END',
}

export enum DictationModalStatus {
  NORMAL = 'NORMAL',
  FULLSCREEN = 'FULLSCREEN',
  /** Out of the way, without buttons. */
  SIMPLE = 'SIMPLE',
}

export interface DictationPlayerState {
  dictationStatus: DictationStatus
  /** Of what is heard at this status. */
  playState: DictationPlayState
  /** The word that is being read, from 1. */
  wordCurrentIndex: number
  modalStatus: DictationModalStatus
}

const SIMPLE_AFTER_SECONDS = 5

interface Shortcuts {
  enableShortcuts(): void
  disableShortcuts(): void
}

/** Reads a card's words aloud: a check of the volume, an announcement, then each word with time for writing it down. */
export class DictationPlayer extends Disposable {
  private state: DictationPlayerState
  private readonly change = new Emitter()
  private readonly voice: ClipPlayer
  private readonly sample: ClipPlayer
  private readonly writingPause = new Countdown()
  private readonly collapse = new Countdown()

  /** The keys of the stage rest while the window fills the slide. */
  constructor(
    readonly model: DictationCardModel,
    private readonly shortcuts: Shortcuts,
  ) {
    super()
    this.voice = new ClipPlayer(model)
    this.sample = new ClipPlayer(model)
    // With END as the first state, requests to pause or go on do nothing until a stage of the
    // dictation is entered.
    this.state = {
      dictationStatus: model.data.get('dictationStatus'),
      playState: DictationPlayState.END,
      wordCurrentIndex: 1,
      modalStatus: DictationModalStatus.NORMAL,
    }
    this._register(
      dictationEvents.onDictationChange(({ status }) => {
        // The check of the volume isn't paused or continued from outside.
        if (this.state.dictationStatus === DictationStatus.VOLUME) return
        if (status === 'pause') this.pause()
        else this.play()
      }),
    )
  }

  /**
   * Arrow functions, so that both this and subscribe can be passed on without losing their object.
   */
  getState = () => this.state

  subscribe = (listener: () => void) => {
    const subscription = this.change.event(listener)
    return () => subscription.dispose()
  }

  private set(change: Partial<DictationPlayerState>) {
    this.state = { ...this.state, ...change }
    this.change.fire()
  }

  /**
   * Every stage goes through here before its first clip. Pausing the voice makes it ignore a late
   * end of the old clip, and stopping the countdown drops the next word waiting behind it. The
   * play call that follows lifts the voice's pause, so it must come after.
   */
  private enter(dictationStatus: DictationStatus) {
    this.voice.pause()
    this.writingPause.stop()
    this.keepStatus(dictationStatus)
    this.set({ dictationStatus, playState: DictationPlayState.PLAY, wordCurrentIndex: 1 })
  }

  /** The card remembers where its dictation is, but not in the file and not for undo. */
  private keepStatus(dictationStatus: DictationStatus) {
    this.model.data.set('dictationStatus', dictationStatus, { UNSAFE_STATE_REVERSIBLE: false })
  }

  // The course of a dictation

  checkVolume() {
    this.backNormalModal()
    this.enter(DictationStatus.VOLUME)
    this.voice.play(this.prompt('prepare'), () => this.set({ playState: DictationPlayState.END }))
  }

  playDictation() {
    this.backNormalModal()
    this.enter(DictationStatus.PREPARE)
    const { settingInfo, count } = this.model.data.getSome(['settingInfo', 'count'])
    this.playClips(getPrepareAudioList(settingInfo, count), () => this.dictate())
  }

  private dictate() {
    this.enter(DictationStatus.DICTATION)
    this.setSimpleModal()
    const { settingInfo, unitsInfos } = this.model.data.getSome(['settingInfo', 'unitsInfos'])
    const words = unitsInfos.flatMap(({ wordsInfos }) => wordsInfos)
    // With two words and an interval of 3 seconds: index 0 shows word 1, reads it and waits 3
    // seconds, index 1 does the same for word 2, and index 2 equals the length and finishes. The
    // last word thus gets its writing time too, and an empty list finishes at once.
    const readFrom = (index: number) => {
      if (index === words.length) {
        this.finish()
        return
      }
      this.set({ wordCurrentIndex: index + 1 })
      this.playClips(getWordAudioList(settingInfo, words[index]), () =>
        this.writingPause.start(settingInfo.readingInterval, () => readFrom(index + 1)),
      )
    }
    readFrom(0)
  }

  private finish() {
    this.enter(DictationStatus.END)
    // A window that fills the slide stays so at the end, while a small one opens up again.
    if (this.state.modalStatus !== DictationModalStatus.FULLSCREEN) this.backNormalModal()
    this.voice.play(this.prompt('finish'))
  }

  /**
   * Plays the list from front to back and calls next after the last clip, or right away when the
   * list is empty. A clip that can't be played also ends, so a failure skips it and doesn't stall
   * the dictation.
   */
  private playClips([clip, ...others]: string[], next: () => void) {
    if (clip) this.voice.play(clip, () => this.playClips(others, next))
    else next()
  }

  private prompt(name: string) {
    return promptUrl(this.model.data.get('settingInfo').readingEffect, name)
  }

  pause() {
    if (this.state.playState !== DictationPlayState.PLAY) return
    this.voice.pause()
    this.writingPause.pause()
    // Otherwise the window would still shrink during the pause and lose its buttons.
    this.stopModalTimer()
    this.set({ playState: DictationPlayState.PAUSE })
  }

  play() {
    if (this.state.playState !== DictationPlayState.PAUSE) return
    this.set({ playState: DictationPlayState.PLAY })
    // A pause can fall into the writing time or into a clip. In the first case only the countdown
    // goes on, with the time it had left, for resuming the voice would start the finished clip
    // again.
    if (this.writingPause.isPaused) this.writingPause.resume()
    else this.voice.resume()
  }

  /** From 0 to 1. A sample lets the teacher hear it, unless something is heard anyway. */
  setVolume(volume: number) {
    this.model.data.set('volume', volume, { UNSAFE_STATE_REVERSIBLE: false })
    // The events use whole numbers up to 100. Rounding is needed as 0.29 * 100 gives
    // 28.999999999999996, which becomes 29.
    dictationEvents.setSystemVolume(Math.round(volume * 100))
    this.voice.followVolume()
    const { readingEffect } = this.model.data.get('settingInfo')
    if (this.state.playState !== DictationPlayState.PLAY)
      this.sample.play(helloUrl(readingEffect, this.model.isChinese))
  }

  // The window

  /** Soon, so that the slide can be seen while the words are read. */
  private setSimpleModal() {
    // Countdown.start does nothing while it runs, so further calls don't extend the 5 seconds.
    this.collapse.start(SIMPLE_AFTER_SECONDS, () => this.set({ modalStatus: DictationModalStatus.SIMPLE }))
  }

  stopModalTimer() {
    this.collapse.stop()
  }

  setFullScreen() {
    this.stopModalTimer()
    this.shortcuts.disableShortcuts()
    this.set({ modalStatus: DictationModalStatus.FULLSCREEN })
  }

  private backNormalModal() {
    this.stopModalTimer()
    // Only a window that filled the slide has switched the shortcuts off, so only then are they
    // switched on. The check has to come before the state changes.
    if (this.state.modalStatus === DictationModalStatus.FULLSCREEN) this.shortcuts.enableShortcuts()
    this.set({ modalStatus: DictationModalStatus.NORMAL })
  }

  /** A press on the window, which includes its buttons. */
  tap() {
    const { dictationStatus, modalStatus } = this.state
    // Relies on the numeric order of DictationStatus: VOLUME and PREPARE lie below DICTATION, END
    // above it.
    if (dictationStatus < DictationStatus.DICTATION) return
    if (modalStatus !== DictationModalStatus.NORMAL) this.backNormalModal()
    this.collapseWhileReading()
  }

  drop() {
    if (this.state.modalStatus === DictationModalStatus.NORMAL) this.collapseWhileReading()
  }

  private collapseWhileReading() {
    const { dictationStatus, playState } = this.state
    if (dictationStatus === DictationStatus.DICTATION && playState === DictationPlayState.PLAY) this.setSimpleModal()
  }

  dispose() {
    // The event subscription goes first, then the sounds and timers. Leaving full screen gives the
    // stage its shortcuts back.
    super.dispose()
    this.voice.release()
    this.sample.release()
    this.writingPause.stop()
    this.backNormalModal()
    // A dictation broken off starts over with the volume check, while a finished one keeps END on
    // the card.
    if (this.state.dictationStatus !== DictationStatus.END) this.keepStatus(DictationStatus.VOLUME)
  }
}
