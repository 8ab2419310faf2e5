/*
 * Holds a document's chars in a flat list and, beside it, a tree of paragraph lengths, and keeps
 * the two in step. An edit enters through Replace or ReplaceInner, which announces it, changes the
 * list, then brings the tree up to date and announces the finished change. The tree steps read
 * delimiters from the list, so the list has to change first in a partial edit. Phrase lookups run
 * patterns over one paragraph at a time and keep the result until the text changes or another
 * paragraph is asked about.
 */
import { range } from 'lodash-es'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { CharsManagerEvent } from '../values/enums'
import { BaseEventEmitter, CharChangeEventArgs } from '../values/events'
import { CharPatterns } from './charPatterns'
import type { Char } from './chars'
import { CaretOffset } from './offsets'
import { ParagraphNode } from './ParagraphNode'
import { ParagraphTree } from './ParagraphTree'
import { PhraseSegment, type SimpleSegment } from './segments'
import { TextUtil } from './TextUtil'

/**
 * The text of one document. Every paragraph but the last ends with its delimiter, so there is always at least one
 * paragraph, and the last one may be empty.
 */
export class CharsManager extends BaseEventEmitter {
  readonly Chars = new List<Char>()
  readonly ParagraphTree = new ParagraphTree()
  /** What chars form the groups that a line keeps together. */
  TextWrapContinuousPhraseRegexPattern: RegExp = CharPatterns.ContinuousPhrase
  /** Of the paragraph that was last asked about: no phrase reaches over a newline. */
  private phrases?: ParagraphPhrases

  constructor() {
    super()
    this.Rebuild()
    this.initEvent()
  }

  get CharCount(): number {
    return this.Chars.Count
  }

  initEvent() {
    // Without this subscription a partial edit would leave the phrases of the old text in use.
    // Rebuild drops them itself.
    this.on(CharsManagerEvent.CharsChanged, this.handleCharsChanged)
  }

  removeEvent() {
    this.remove(CharsManagerEvent.CharsChanged, this.handleCharsChanged)
  }

  GetCharAt(index: number): Char | null {
    return this.Chars.get(index)
  }

  GetChars(start: number, length: number): List<Char> {
    return this.Chars.GetRange(start, length)
  }

  GetText(start: number, length: number): string {
    const chars = this.Chars.asArray()
    // A length that reaches past the end is cut: with 5 chars, start 3 and length 10 give the
    // chars 3 and 4.
    const end = Math.min(start + length, chars.length)
    let text = ''
    for (let index = start; index < end; index++) text += chars[index].TextCharObject
    return text
  }

  /** The segment must lie within the text. */
  Replace(segment: SimpleSegment, chars: List<Char>) {
    this.ReplaceInner(segment.StartOffset, segment.Length, chars)
  }

  ReplaceInner(start: number, removedLength: number, inserted: List<Char>) {
    if (!removedLength && !inserted.Count) return

    // Fetched while the removed chars are still in the list. Both events carry the same arguments.
    const args = new CharChangeEventArgs(start, this.GetChars(start, removedLength), inserted)
    this.emit(CharsManagerEvent.CharsChanging, args)
    // Holds for an empty document too, where start, removedLength and CharCount are all 0, so the
    // first text is built in one go instead of being split in piece by piece.
    if (start === 0 && removedLength === this.CharCount) {
      // Announces the removal of every paragraph but the first, which Rebuild uses again. The old
      // chars may still be in the list, as a paragraph length of 0 returns before a char is read.
      this.RemoveInner(0, removedLength)
      this.Chars.clear()
      this.Chars.pushRange(inserted)
      this.Rebuild()
    } else {
      // The list goes first here and at the insertion below, because SetParagraphLength looks up
      // the last chars of a paragraph at their new places.
      this.Chars.RemoveRange(start, removedLength)
      this.RemoveInner(start, removedLength)
      if (inserted.Count) {
        this.Chars.InsertRange(start, inserted)
        this.InsertInner(start, inserted)
      }
    }
    this.emit(CharsManagerEvent.CharsChanged, args)
  }

  /** After a change: before a removed range, or right after inserted chars. */
  GetNewCaretOffset(args: CharChangeEventArgs): CaretOffset {
    // A caret offset names the char before the caret. Two chars inserted at 3 give position 5 and
    // offset 4; a removal at the start of the text gives offset -1.
    const position = args.Offset + args.InsertedLength
    const caret = new CaretOffset()
    caret.Offset = position - 1
    // After "\r\n" is typed behind "ab", position 4 is the start of the new last paragraph. Offset
    // 3 alone would mean the end of the first one, so the flag tells the two places apart.
    if (position > 0 && this.ParagraphTree.GetParagraphNodeByDocumentOffset(position).StartOffset === position) {
      caret.IsAtParagraphStart = true
    }
    return caret
  }

  TryGetContinuousPhraseGroup(index: number): PhraseSegment | null {
    return this.restOfPhrase(this.TryGetOriginalContinuousPhraseGroup(index), index)
  }

  TryGetIndependentPhraseGroup(index: number): PhraseSegment | null {
    const around = this.getPhrasesAround(index)
    if (!around) return null
    const { start, end } = around
    // Searched over the same range and kept in the same entry as the continuous phrases, so both
    // are dropped together.
    around.independent ??= findPhrases(this.buildScanText(start, end), CharPatterns.IndependentPhrase, start)
    return this.restOfPhrase(findPhrase(around.independent, index), index)
  }

  TryGetOriginalContinuousPhraseGroup(index: number): PhraseSegment | null {
    return findPhrase(this.getPhrasesAround(index)?.continuous, index)
  }

  /** Those of the paragraph around an index. */
  GetContinuousPhrases(index: number): readonly PhraseSegment[] {
    return this.getPhrasesAround(index)?.continuous ?? []
  }

  /** Of every punctuation char in the text. */
  get InterPunctuationIndexes(): List<number> {
    const marks = [...this.buildScanText(0, this.CharCount).matchAll(CharPatterns.Interpunction)]
    // A match may cover several chars, and each gets its own index: a match at 4 of length 2 gives
    // 4 and 5.
    return new List(marks.flatMap(({ index, 0: { length } }) => range(index, index + length)))
  }

  /** Makes the tree anew from the chars. The first paragraph keeps its node. */
  Rebuild() {
    this.phrases = undefined
    let node = this.ParagraphTree.first()
    node.ResetNode()
    const nodes = new List<ParagraphNode>([node])
    let consumed = 0
    for (;;) {
      const delimiter = TextUtil.NextNewParagraph(this.Chars, consumed)
      if (!delimiter.Length) break
      node.TotalLength = delimiter.EndOffset - consumed
      node.DelimiterLength = delimiter.Length
      consumed = delimiter.EndOffset
      node = new ParagraphNode()
      nodes.push(node)
    }
    // What follows the last delimiter is the last paragraph, even if it is nothing: "ab\r\n" gives
    // the lengths 4 and 0, "ab\r\nc" gives 4 and 1.
    node.TotalLength = this.CharCount - consumed
    this.ParagraphTree.RebuildTree(nodes.asArray())
    this.emit(CharsManagerEvent.DocumentTreeBuilt, nodes)
  }

  /** Takes chars out of the tree that have left the list already. */
  RemoveInner(offset: number, length: number) {
    if (!length) return

    const first = this.ParagraphTree.GetParagraphNodeByDocumentOffset(offset)
    const firstEnd = first.StartOffset + first.TotalLength
    const end = offset + length
    // Half of a newline still ends the paragraph.
    const isNewlineLeft = end === firstEnd && offset > first.StartOffset && this.isNewlineAt(offset - 1)
    const last = end < firstEnd || isNewlineLeft ? first : this.ParagraphTree.GetParagraphNodeByDocumentOffset(end)
    if (last === first) {
      this.SetParagraphLength(first, first.TotalLength - length)
      return
    }

    // Both numbers are taken before the loop, since StartOffset throws for a removed node.
    // Removing the "\n" at 2 from "ab\ncd" takes 1 from the first paragraph and keeps 2 of the
    // last: 3 - 1 + 2 = 4.
    const removedFromFirst = firstEnd - offset
    const keptOfLast = last.StartOffset + last.TotalLength - end
    for (let node = first.NextNode; node;) {
      // Read before the removal, while the node still has its place in the tree.
      const next: ParagraphNode | null = node === last ? null : node.NextNode
      this.removeParagraph(node)
      node = next
    }
    this.SetParagraphLength(first, first.TotalLength - removedFromFirst + keptOfLast)
  }

  /** Brings chars into the tree that stand in the list already. */
  InsertInner(offset: number, inserted: List<Char>) {
    let paragraph = this.ParagraphTree.GetParagraphNodeByDocumentOffset(offset)
    let delimiter = TextUtil.NextNewParagraph(inserted, 0)
    if (!delimiter.Length) {
      this.SetParagraphLength(paragraph, paragraph.TotalLength + inserted.Count)
      return
    }

    // The old chars behind the offset move behind the last inserted delimiter.
    const tail = paragraph.StartOffset + paragraph.TotalLength - offset
    let used = 0
    while (delimiter.Length) {
      used = delimiter.EndOffset
      // The result has to be taken over: a "\n" inserted right behind a "\r" joins the paragraph
      // before, and the tail must then follow that one. For "1\n2" inserted at 1 into "ab", the
      // tail is 1 and used is 2, so this paragraph becomes "a1\n" with length 1 + 2 - 0 = 3.
      paragraph = this.SetParagraphLength(paragraph, offset + used - paragraph.StartOffset)
      // The new paragraph has the length of the tail for now. If more inserted chars follow, its
      // delimiter is read at a passing place and set again by the next pass or after the loop.
      paragraph = this.SetParagraphLength(this.InsertParagraphAfter(paragraph, tail), tail)
      delimiter = TextUtil.NextNewParagraph(inserted, used)
    }
    if (used !== inserted.Count) {
      // In the example above, the "2" behind the last delimiter brings the new paragraph from 1 to
      // 1 + 3 - 2 = 2 chars, "2b".
      this.SetParagraphLength(paragraph, paragraph.TotalLength + inserted.Count - used)
    }
  }

  /** Gives the paragraph that holds the result: a "\n" on its own joins the "\r" that ends the paragraph before it. */
  SetParagraphLength(node: ParagraphNode, totalLength: number): ParagraphNode {
    // The delimiter below is read again even when the length is unchanged, because the last chars
    // may be others.
    if (node.TotalLength !== totalLength) {
      node.TotalLength = totalLength
      this.ParagraphTree.UpdateAfterChildrenChange(node)
    }
    node.DelimiterLength = 0
    if (!totalLength) return node

    const start = node.StartOffset
    const last = start + totalLength - 1
    const textAt = (index: number) => this.GetCharAt(index)?.TextCharObject
    if (textAt(last) === '\r') {
      node.DelimiterLength = 1
    } else if (textAt(last) === '\n') {
      const isPair = textAt(last - 1) === '\r'
      if (isPair && totalLength === 1) {
        // A "\r" right before the start can only end a preceding paragraph, so there is one. "a\r"
        // with length 2 and "\n" with length 1 become one paragraph of length 3 with a delimiter
        // of 2.
        const previous = node.PreviousNode!
        this.removeParagraph(node)
        return this.SetParagraphLength(previous, previous.TotalLength + 1)
      }
      node.DelimiterLength = isPair ? 2 : 1
    }
    return node
  }

  InsertParagraphAfter(node: ParagraphNode, totalLength: number): ParagraphNode {
    const inserted = this.ParagraphTree.InsertParagraphNodeAfter(node, totalLength)
    // Listeners get the node in its place in the tree, but with a DelimiterLength of 0;
    // InsertInner sets that afterwards.
    this.emit(CharsManagerEvent.ParagraphInserted, inserted)
    return inserted
  }

  private isNewlineAt(index: number): boolean {
    const text = this.GetCharAt(index)?.TextCharObject
    return text === '\r' || text === '\n'
  }

  private removeParagraph(node: ParagraphNode) {
    // Announced while the node is still linked, so that a listener can ask for its number and
    // neighbours. Both number and offset throw once it is removed.
    this.emit(CharsManagerEvent.ParagraphRemoving, node)
    this.ParagraphTree.RemoveParagraphNode(node)
  }

  private restOfPhrase(phrase: PhraseSegment | null, index: number): PhraseSegment | null {
    if (!phrase) return null
    // A phrase at 10 of length 5, asked about at 12, leaves 10 + 5 - 12 = 3 chars.
    const length = phrase.Index + phrase.Length - index
    // The line breaker asks at every char, and seldom for the text.
    return new PhraseSegment(index, length, () => this.GetText(index, length))
  }

  /**
   * An arrow function in a field keeps `this` when the emitter calls it, and gives initEvent and
   * removeEvent the same function to add and remove.
   */
  private readonly handleCharsChanged = () => {
    this.phrases = undefined
  }

  private getPhrasesAround(index: number): ParagraphPhrases | null {
    if (index < 0 || index >= this.CharCount) return null
    if (!this.phrases || index < this.phrases.start || index >= this.phrases.end) {
      const { StartOffset: start, TotalLength } = this.ParagraphTree.GetParagraphNodeByDocumentOffset(index)
      const end = start + TotalLength
      const text = this.buildScanText(start, end)
      const continuous = findPhrases(text, this.TextWrapContinuousPhraseRegexPattern, start)
      this.phrases = { start, end, continuous }
    }
    return this.phrases
  }

  /** One unit for each char, so that places in this text count chars. */
  private buildScanText(start: number, end: number): string {
    const chars = this.Chars.asArray()
    let text = ''
    for (let index = start; index < end; index++) {
      const { TextCharObject } = chars[index]
      // A char of two UTF-16 units, such as an emoji, becomes one U+FFFD. Otherwise each match
      // behind it would lie one place too far.
      if (TextCharObject === '\r' || TextCharObject === '\n') text += LayoutConstants.NotChar
      else text += TextCharObject.length === 1 ? TextCharObject : '\uFFFD'
    }
    return text
  }
}

/**
 * The last scanned paragraph, from start up to but not including end. Phrases carry document
 * offsets, not places within the paragraph.
 */
interface ParagraphPhrases {
  readonly start: number
  readonly end: number
  readonly continuous: PhraseSegment[]
  /** Found when somebody asks for them: the engine itself does without. */
  independent?: PhraseSegment[]
}

function findPhrases(scanText: string, pattern: RegExp, start: number): PhraseSegment[] {
  // matchAll throws for a pattern without the global flag, so a replaced wrap pattern needs it
  // too. The text given here is the scan text; restOfPhrase reads the real chars instead.
  return Array.from(
    scanText.matchAll(pattern),
    ({ index, 0: text }) => new PhraseSegment(start + index, text.length, text),
  )
}

function findPhrase(phrases: PhraseSegment[] | undefined, index: number): PhraseSegment | null {
  if (!phrases) return null
  let from = 0
  let to = phrases.length
  while (from < to) {
    // Matches come in order and do not overlap, so this finds the first phrase that ends behind
    // the index. That one may begin later: with phrases at 0 to 2 and 5 to 7, index 4 lands on the
    // second, and Contains has to turn it down.
    const middle = (from + to) >> 1
    if (phrases[middle].Index + phrases[middle].Length <= index) from = middle + 1
    else to = middle
  }
  return phrases[from]?.Contains(index) ? phrases[from] : null
}
