import { orvuDepsContainer } from '../../kernel/di/container'
import { IDbManager } from '../../kernel/ids/IDbManager'
import { isFontAvailable } from '../../text-engine/fonts/isFontAvailable'

/** As it is spelt on the machines that have it. */
const STORE = 'SOUPPORT_FONT'
const KEY = 'data'

type Answers = Record<string, boolean>

export class FontCheck {
  private supportFont: Answers = {}
  private initFinished = false
  private dbManager?: IDbManager

  /**
   * Whether this machine can draw the font. Each is drawn once: `document.fonts.check` is no help, since it also agrees to
   * fonts that nobody has.
   */
  async isSupportFont(name: string): Promise<boolean> {
    if (name in this.supportFont) return this.supportFont[name]
    const isSupported = (this.supportFont[name] = isFontAvailable(name))
    // Whoever asks for a long list leaves the page time to draw.
    await new Promise((resolve) => setTimeout(resolve))
    return isSupported
  }

  /** Takes over what earlier pages found out. Answers of this page win. */
  async initSupportFont() {
    this.dbManager = orvuDepsContainer.get(IDbManager)
    // Without the store, fonts are tried again.
    const stored = await this.dbManager.get<Answers>(STORE, KEY).catch(() => undefined)
    if (this.initFinished) return
    this.initFinished = true
    this.supportFont = { ...stored, ...this.supportFont }
  }

  /** Keeps the answers for later pages, once `initSupportFont` has read those of earlier ones. */
  updateDB() {
    this.dbManager?.set(STORE, KEY, this.supportFont)
  }
}

export const fontCheck = new FontCheck()
