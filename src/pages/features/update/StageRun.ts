import type { UpdateProgress, UpdateStatus } from '@shared/update'
import { withinTime } from '@shared/withinTime'
import { LoggerClient } from '@pages/channels'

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

/** After so long without news the classroom service is asked whether the update still runs. */
const longestSilenceMs = 60_000
const answerWithinMs = 30_000

/**
 * Follows the news of one stage. The classroom service repeats its news, and each try ends only once. It may also say
 * nothing for minutes; the try has failed when the update doesn't run any more, or the service doesn't answer.
 */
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
    private readonly askStatus: () => Promise<UpdateStatus>,
  ) {}

  /** From now on news is expected. */
  begin() {
    clearTimeout(this.patience)
    this.patience = setTimeout(() => void this.missNews(), longestSilenceMs)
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
    this.patience = undefined
    this.question?.destroy()
  }

  private async missNews() {
    const asked = this.patience
    const noAnswer: UpdateStatus = { isUpdating: false }
    const { isUpdating, progress } = await withinTime(this.askStatus(), answerWithinMs).catch(() => noAnswer)
    // News has come meanwhile, or the view has gone.
    if (this.patience !== asked) return
    if (isUpdating) this.begin()
    this.follow(progress)
    const hasMovedOn = progress && progress.stage !== this.stage.name && this.stage.onOtherStage
    if (isUpdating || hasMovedOn || this.hasEnded || this.question) return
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
