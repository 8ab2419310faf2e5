/*
 * Puts a poem page on a test stage and returns helpers to inspect and select its text. The page is
 * a plain record built from the given lines, and the stage turns it into a model. The helpers read
 * from that model's data on each call, so they show the state after an edit, an undo or a redo.
 */
import { expect } from 'vitest'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { pointerStage } from '../../../testing/pointerStage'
import { CaretOffset, Selection } from '../../../text-engine/text/offsets'
import type { ClassicalWorkElementModel } from '../page/PoemPageModel'
import { PoetryComponent } from '../PoetryComponent'
import { ClassicalWorksState, type PoemEditorName, type PoemKind, type PoemLine } from '../records/PoemRecord'
import { createPoetryRichText, emptyPoetryEditor } from '../records/poemText'

/**
 * Spreads the empty editor, so lines have no masks or annotations unless a test adds them.
 */
export const lineOf = (text: string): PoemLine => ({
  ...emptyPoetryEditor,
  richText: createPoetryRichText({ text, fontSize: 42, lineSpace: 2 }),
})

/**
 * Lists given here replace those made from the texts, because they are spread last into the page.
 */
interface Poem extends Partial<Record<PoemEditorName, PoemLine[]>> {
  mode?: 'edit' | 'play'
  kind?: PoemKind
  worksIntroduction?: string
}

/** Shows a page about a poem of these lines, whose translation is the same with an exclamation mark. */
export async function showPoem(texts: string[], { mode = 'edit', kind = 'shi', ...fields }: Poem = {}) {
  const original = texts.map(lineOf)
  const translation = texts.map((text) => lineOf(`${text}!`))
  const page = {
    _type: 'ClassicalWorkElement',
    title: '题目',
    width: 1240,
    height: 650,
    kind,
    classicalWorksState: ClassicalWorksState.OriginalText,
    editors: original,
    translationOriginalEditors: original,
    translationExpandEditors: translation,
    translationPackUpEditors: translation,
    ...fields,
  }
  // The page is the only element passed in, so it is the first one on the stage.
  const stage = await pointerStage(mode, [page], [PoetryComponent])
  const { ctrlElement, data } = stage.elements[0] as ClassicalWorkElementModel
  const { texts: poemTexts } = ctrlElement
  // Looks the line up anew each time; a line kept from before an edit may be outdated.
  const line = (index = 0, name: PoemEditorName = 'editors') => data.getIn(name)[index]
  return {
    stage,
    data,
    ctrlElement,
    line,
    history: stage.get(IHistoryService),
    textsOf: (name: PoemEditorName) => data.getIn(name).map(({ richText }) => richText.text),
    // Gives pairs of start and length for the first line of a list, the original by default.
    rangesOf: (key: 'maskData' | 'annotationData', name?: PoemEditorName) =>
      line(0, name)[key].map(({ startOffset, length }) => [startOffset, length]),
    // The start counts characters from 0.
    async select(index: number, start: number, length: number, editorName: PoemEditorName = 'editors') {
      poemTexts.setCurrent({ editorName, editorIndex: index })
      // The editor may not be there or editable right after the switch, so this waits for it.
      await expect.poll(() => poemTexts.editor?.IsEditable).toBe(true)
      // The view follows undo and redo a moment later.
      await expect.poll(() => poemTexts.editor!.Text).toBe(line(index, editorName).richText.text)
      // A caret offset is one less than the index of the character after it: start 0 and length 2
      // give -1 and 1.
      const caret = (offset: number) => Object.assign(new CaretOffset(), { Offset: offset })
      poemTexts.editor!.DocumentManager.Select(new Selection(caret(start - 1), caret(start + length - 1)))
    },
  }
}
