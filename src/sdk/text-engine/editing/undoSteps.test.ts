/*
 * Checks that the history of a DocumentManager restores text, weights, markers and arrangement,
 * without an editor or a page. Each test builds a document whose starting content is unrecorded,
 * makes a recorded change, and compares snapshots from stateOf around undo and redo. The last test
 * makes the text and its recorded formats disagree, and expects the step to be refused.
 */
import { describe, expect, test } from 'vitest'
import { select } from '../testing/documentOf'
import { CharsManager } from '../text/CharsManager'
import { PropertyManager } from '../text/PropertyManager'
import { SimpleSegment } from '../text/segments'
import { ParagraphProperty } from '../values/ParagraphProperty'
import { UndoRedoProvider } from '../values/UndoRedoProvider'
import { DocumentManager } from './DocumentManager'

function documentOf(text: string) {
  const chars = new CharsManager()
  const document = new DocumentManager(chars, new PropertyManager(new ParagraphProperty(), chars))
  document.UndoRedo = new UndoRedoProvider()
  document.IsEditable = true
  unrecorded(document, () => document.EditChar(text))
  return document
}

/**
 * Recording is on afterwards, whatever it was before. The change still happens, but the history
 * gets no step for it.
 */
function unrecorded(document: DocumentManager, change: () => void) {
  document.IsUndoRedoEnabled = false
  change()
  document.IsUndoRedoEnabled = true
}

/** All that a step must bring back. */
const stateOf = ({ CharsManager, PropertyManager, ArrangingType }: DocumentManager) => ({
  text: CharsManager.GetText(0, CharsManager.CharCount),
  weights: CharsManager.Chars.toArray().map((_, offset) => PropertyManager.GetRunProperty(offset).FontWeight),
  markers: CharsManager.ParagraphTree.toArray().map(
    (_, index) => PropertyManager.GetParagraphProperty(index).HasMarker,
  ),
  ArrangingType,
})

describe('undo and redo lead there and back:', () => {
  for (const [what, change] of [
    ['text in place of a selection', (document) => document.EditChar('x\ny')],
    ['a newline that goes', (document) => document.EditCharBySegment(new SimpleSegment(2, 2), '')],
    ['half of a newline', (document) => document.EditCharBySegment(new SimpleSegment(3, 1), '')],
    ['a style', (document) => document.SetFontWeight('Bold')],
    ['the marker that a backspace takes', (document) => document.EditCharBySegment(new SimpleSegment(0, 0), '')],
    ['the arrangement', (document) => document.SetArrangingType('Vertical')],
  ] as [string, (document: DocumentManager) => void][]) {
    test(what, () => {
      const document = documentOf('ab\ncd')
      unrecorded(document, () => {
        document.SetFontWeight('Bold', { startOffset: 0, length: 1 })
        document.SetMarker('Circle', { startOffset: 0, length: 1 })
      })
      select(document, 1, 4)
      const before = stateOf(document)
      change(document)
      const after = stateOf(document)
      // A change that did nothing would let the undo check pass without proving anything.
      expect(after).not.toEqual(before)
      // Only one step was recorded, so asking for five also shows that surplus undos are harmless.
      document.UndoRedo.Undo(5)
      expect(stateOf(document)).toEqual(before)
      document.UndoRedo.Redo()
      expect(stateOf(document)).toEqual(after)
    })
  }
})

test('a text that was replaced without a step refuses older steps and stays as it is', () => {
  for (const change of [
    (document: DocumentManager) => document.EditChar('x'),
    (document: DocumentManager) => document.SetFontWeight('Bold', { startOffset: 0, length: 1 }),
  ]) {
    const document = documentOf('ab')
    change(document)
    // After the style change the text grows from 2 chars to 5, while the step's formats still
    // cover 2. After the typed "x" it has 6, and undoing that would leave 5, again not 2.
    unrecorded(document, () => document.EditCharBySegment(new SimpleSegment(0, 2), 'other'))
    const state = stateOf(document)
    expect(() => document.UndoRedo.Undo()).toThrow('the count of newRunPropIndexes')
    // The counts are compared before anything is emitted or replaced, so a refused step leaves no
    // half-done change.
    expect(stateOf(document)).toEqual(state)
    expect(document.UndoRedo.CanUndo).toBe(false)
  }
})
