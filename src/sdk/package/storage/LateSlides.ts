import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { SlideParseState, type CoursewareError, type CoursewareFile } from '../../kernel/ids/IStorageService'
import { isConnectionFailure } from '../coursewareErrors'
import type { PackageReader } from './PackageReader'

/** Downloads at once that nobody has asked for. Browsers allow six, and some are left for what is on the screen. */
const BREADTH = 4
/** Before the next try when nobody answers. */
const PAUSE_MS = 5000

interface Listeners {
  /** A slide is there now. One that no file has brought stays empty for good. */
  onRead(slide: SaveRecord): void
  /** Every slide has been tried. Comes again after each that somebody asked for since. */
  onEnd(): void
}

/** Reads the slides of a courseware that shows already: at once those that somebody asks for, the others meanwhile. */
export class LateSlides {
  private underWay = new Map<CoursewareFile, Promise<void>>()
  private all?: Promise<void>
  private isTried = false
  private ending = new AbortController()

  constructor(
    private reader: PackageReader,
    private listeners: Listeners,
  ) {}

  end() {
    this.ending.abort()
  }

  has(slideId: string): boolean {
    const { parseStates } = this.reader
    return parseStates.get(slideId) === SlideParseState.Loading || this.reader.lateFileOf(slideId) !== undefined
  }

  /** Settles when the slide is there, or can't be had now. */
  async ask(slideId: string) {
    const file = this.reader.lateFileOf(slideId)
    // The slide's place says what is wrong.
    if (file) await this.read(file, true).catch(() => {})
    // Its file brought another slide, and one of the others brings this one.
    if (this.has(slideId) && !this.reader.lateFileOf(slideId)) await this.readAll()
  }

  /** Without a connection it goes on when there is one. */
  readAll(): Promise<void> {
    return (this.all ??= this.readInTurn())
  }

  private async readInTurn() {
    const waiting = [...this.reader.lateFiles]
    const work = async () => {
      for (let file = waiting.shift(); file; file = waiting.shift()) await this.readPatiently(file)
    }
    await Promise.all(Array.from({ length: BREADTH }, work))
    for (const slide of this.reader.missingSlides()) this.tell(slide)
    this.isTried = true
    if (!this.ending.signal.aborted) this.listeners.onEnd()
  }

  private async readPatiently(file: CoursewareFile) {
    while (!this.ending.signal.aborted)
      try {
        return await this.read(file, false)
      } catch (error) {
        if (!isConnectionFailure(error as CoursewareError)) return
        await this.pause()
      }
  }

  private pause() {
    const { signal } = this.ending
    return new Promise<void>((resolve) => {
      const goOn = () => {
        clearTimeout(timer)
        signal.removeEventListener('abort', goOn)
        resolve()
      }
      const timer = setTimeout(goOn, PAUSE_MS)
      signal.addEventListener('abort', goOn)
    })
  }

  private read(file: CoursewareFile, isAsked: boolean): Promise<void> {
    const known = this.underWay.get(file)
    if (known) return known
    const reading = this.readNow(file, isAsked).finally(() => this.underWay.delete(file))
    this.underWay.set(file, reading)
    return reading
  }

  private async readNow(file: CoursewareFile, isAsked: boolean) {
    if (!this.reader.lateFiles.has(file)) return
    this.tell(await this.reader.parseLateSlide(file, { isAsked, signal: this.ending.signal }))
    if (this.isTried) this.listeners.onEnd()
  }

  private tell(slide: SaveRecord) {
    if (!this.ending.signal.aborted) this.listeners.onRead(slide)
  }
}
