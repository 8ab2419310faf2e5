import type { MarkerDraft, ParagraphDraft, RunDraft, RunProperties } from './HtmlPasteParser'

/** A line break in the source beside one of these shows as nothing, between other chars as a space. */
const joinsLines = /[\p{sc=Han}\p{sc=Hira}\p{sc=Kana}\u3000-\u303F\uFF00-\uFFEF\u00A0]/u

const whiteSpace = /([ \t\r\n\f]+)/

/** Collects pasted text line by line. White space counts as it does on a page: one space at most, and none at the edges. */
export class PastedLines {
  /** The bullet or number of the next line that holds text. */
  marker: MarkerDraft | null = null
  private readonly paragraphs: ParagraphDraft[] = []
  private runs: RunDraft[] = []
  /** Of the line, white space that may still vanish left out. */
  private lastChar = ''
  /** The run that ends with a space which shows only if text follows it. */
  private spaced?: { run: RunDraft; isLineBreak: boolean }

  get isAtLineStart(): boolean {
    return !this.lastChar
  }

  addText(text: string, properties: RunProperties, keepsWhiteSpace: boolean) {
    if (keepsWhiteSpace) {
      text.split(/\r\n?|\n/).forEach((line, index) => {
        if (index) this.breakLine(properties)
        this.addWord(this.addRun(properties), line)
      })
      return
    }
    const run = this.addRun(properties)
    for (const part of text.split(whiteSpace)) {
      if (whiteSpace.test(part)) this.addSpace(run, !/[ \t]/.test(part))
      else this.addWord(run, part)
    }
  }

  /** Also an empty line counts. */
  breakLine(properties: RunProperties) {
    if (this.isAtLineStart) this.addParagraph([{ ...properties, text: '' }])
    else this.endLine()
  }

  endLine() {
    const bullet = this.marker?.textRun
    if (bullet && this.isAtLineStart) {
      // Nothing follows it, as in the cells of a spreadsheet: it was the text.
      this.marker = null
      this.addText(bullet.text, bullet, false)
    }
    this.dropSpace()
    if (!this.isAtLineStart) this.addParagraph(dropZeroWidthSpaces(this.runs))
    this.runs = []
    this.lastChar = ''
  }

  /** All paragraphs. Each but the last ends with one newline. */
  finish(): ParagraphDraft[] {
    this.endLine()
    const holdsText = ({ textRuns }: ParagraphDraft) => textRuns.some((run) => run.text)
    const { paragraphs } = this
    const kept = paragraphs.slice(paragraphs.findIndex(holdsText), paragraphs.findLastIndex(holdsText) + 1)
    for (const { textRuns } of kept.slice(0, -1)) textRuns.at(-1)!.text += '\r\n'
    return kept
  }

  private addParagraph(textRuns: RunDraft[]) {
    const bullet = this.marker?.textRun
    if (bullet) bullet.text = bullet.text.replace(/\s/g, '')
    this.paragraphs.push({ marker: this.marker, textRuns })
    this.marker = null
  }

  private addRun(properties: RunProperties): RunDraft {
    const run = { ...properties, text: '' }
    this.runs.push(run)
    return run
  }

  private addSpace(run: RunDraft, isLineBreak: boolean) {
    if (this.spaced) this.spaced.isLineBreak &&= isLineBreak
    else if (!this.isAtLineStart) {
      run.text += ' '
      this.spaced = { run, isLineBreak }
    }
  }

  private addWord(run: RunDraft, word: string) {
    if (!word) return
    if (this.spaced?.isLineBreak && joinsLines.test(this.lastChar + word[0])) this.dropSpace()
    this.spaced = undefined
    this.lastChar = word.at(-1)!
    run.text += word
  }

  private dropSpace() {
    if (this.spaced) this.spaced.run.text = this.spaced.run.text.slice(0, -1)
    this.spaced = undefined
  }
}

/** Word processors end some paragraphs with two runs that hold a zero-width space. */
function dropZeroWidthSpaces(runs: RunDraft[]): RunDraft[] {
  const last = runs.slice(-2)
  if (last.length < 2 || !last.every((run) => run.text.includes('\u200B'))) return runs
  return runs.length > 2 ? runs.slice(0, -2) : [{ ...last[0], text: '' }]
}
