import type { UpdateProgress } from '@shared/update'
import { LoggerClient } from '../../channels'

export interface StageView {
  percent: number
  /** False while the user is asked what to do about a failure. */
  isRunning: boolean
}

/** One stage of an update: the download, then the set-up. */
export interface UpdateStage {
  name: UpdateProgress['stage']
  /** Asks the classroom service for the stage once more. */
  restart: () => Promise<unknown>
  /** What comes after 100 percent. */
  finish: () => unknown
  /** How long the full bar is shown before that. */
  pauseMs?: number
  /** The update has moved on to another stage. */
  onOtherStage?: () => void
  /** Returns what takes the question back. */
  askToRetry: (retry: () => void) => { destroy: () => void }
  /** What the log calls a failed request. */
  logTags: { finish: string; restart: string }
}

/** The classroom service tells of its progress every few seconds. */
const longestSilenceMs = 60_000

/** Follows the news of one stage. The classroom service repeats its news; each try ends only once, and
 * one of which nothing is heard any more has failed. */
export class StageRun {
  private hasEnded = false
  private pause: ReturnType<typeof setTimeout> | undefined
  private question: { destroy: () => void } | undefined
  private patience: ReturnType<typeof setTimeout> | undefined
  /** That is why the question is asked. */
  private isMissingNews = false

  constructor(
    private readonly stage: UpdateStage,
    private readonly show: (view: StageView) => void,
  ) {}

  /** From now on news is expected. */
  begin() {
    clearTimeout(this.patience)
    this.patience = setTimeout(this.missNews, longestSilenceMs)
  }

  follow = (news?: UpdateProgress) => {
    const { name, onOtherStage, pauseMs } = this.stage
    const isOtherStage = news?.stage !== name
    if (!news || (isOtherStage && !onOtherStage)) return
    if (!this.hasEnded) this.begin()
    if (news.errorMessage) return this.fail()
    if (isOtherStage) return onOtherStage?.()
    if (this.isMissingNews) this.takeQuestionBack()

    this.show({ percent: news.progress, isRunning: !this.question })
    if (news.progress !== 100 || this.hasEnded) return
    this.hasEnded = true
    clearTimeout(this.patience)
    if (pauseMs) this.pause = setTimeout(this.finish, pauseMs)
    else void this.finish()
  }

  dispose() {
    clearTimeout(this.pause)
    clearTimeout(this.patience)
    this.question?.destroy()
  }

  private missNews = () => {
    this.isMissingNews = true
    this.fail()
  }

  private takeQuestionBack() {
    this.isMissingNews = false
    this.question?.destroy()
    this.question = undefined
  }

  private finish = async () => {
    try {
      await this.stage.finish()
    } catch (error) {
      LoggerClient.error(this.stage.logTags.finish, error)
      this.fail()
    }
  }

  private fail() {
    if (this.question) return
    clearTimeout(this.pause)
    this.show({ percent: 0, isRunning: false })
    // The question closes at once; the answer to the request may take its time.
    this.question = this.stage.askToRetry(() => void this.retry())
  }

  private retry = async () => {
    this.question = undefined
    this.isMissingNews = false
    this.hasEnded = false
    this.show({ percent: 0, isRunning: true })
    this.begin()
    try {
      await this.stage.restart()
    } catch (error) {
      LoggerClient.error(this.stage.logTags.restart, error)
      this.fail()
    }
  }
}
