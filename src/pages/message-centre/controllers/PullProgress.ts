/**
 * Tells a pull when to stop: a message centre that announces more and more but sends nothing new would be asked for
 * ever. One empty page may be chance, as its content can have come by a push; the second one ends the pull.
 */
export class PullProgress {
  private emptyPages = 0

  /** Called once for each page, with the stored message number before and after it. */
  isStuck(page: readonly unknown[], before: number, after: number) {
    this.emptyPages = page.length === 0 && before === after ? this.emptyPages + 1 : 0
    return this.emptyPages >= 2
  }
}
