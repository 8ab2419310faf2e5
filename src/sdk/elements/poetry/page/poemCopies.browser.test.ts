/*
 * Checks that twin lists of a poem hold the same words and marks whatever happens to the page. The
 * long test plays acts chosen by a seed, compares the twins after each of them, and then walks the
 * whole history back and forth. The others start from stored pages whose copies differ, and check
 * what is joined, what is carried over and what stays apart. Each test puts its own page into the
 * shared variable, and the hook closes it afterwards.
 */
import { afterEach, expect, test } from 'vitest'
import { press } from '../../../text-engine/testing/editorFixture'
import { ClassicalWorksState, poemEditorNames, twinOf, type PoemEditorName, type PoemLine } from '../records/PoemRecord'
import { createPoetryRichText } from '../records/poemText'
import { lineOf, showPoem } from '../testing/showPoem'
import { hideAnnotations } from './annotations/annotationRooms'
import { shownEditors } from './poemTextPlace'

let page: Awaited<ReturnType<typeof showPoem>>
afterEach(() => page.stage.close())

/** The words and marks of a list, without what belongs to its view: widths and open annotations. */
const contentOf = (name: PoemEditorName) =>
  page.data.getIn(name).map((line) => {
    // An open annotation adds line breaks in one view only, which would shift text and offsets.
    // Hiding takes them out before the lists are compared.
    const { richText, maskData, annotationData } = hideAnnotations(line)
    // Weights are compared character by character, as the two copies may split the same words into
    // different runs.
    const runs = richText.textLines.flatMap(({ textRuns }) => textRuns)
    return {
      text: richText.text,
      bold: runs.flatMap(({ text = '', fontWeight }) => [...text].map(() => fontWeight === 'Bold')),
      masks: maskData.map(({ startOffset, length }) => [startOffset, length]),
      annotations: annotationData.map(({ startOffset, length, annotationEditor }) => [
        startOffset,
        length,
        annotationEditor?.richText.text,
      ]),
    }
  })

/** Repeats itself, so that a run that fails can be looked into. */
function chance(seed: number) {
  let state = seed
  return (below: number) => {
    // The products stay far below 2^53, so they are exact. A seed of 0 would give nothing but
    // zeros. Seed 1 gives 48271 first, which is 7 below 12: the first act of that run types x.
    state = (state * 48271) % 2147483647
    return state % below
  }
}

for (const seed of [1, 2, 3, 18])
  test(`both copies of the lines agree whatever is done to a page (${seed})`, async () => {
    // Seeds 1 and 3 play on a page of kind shi, 2 and 18 on one of kind wen.
    page = await showPoem(['床前明月光，疑是地上霜。', '举头望明月，低头思故乡。'], { kind: seed % 2 ? 'shi' : 'wen' })
    const { ctrlElement, data, history, select } = page
    const { ctrlMask, ctrlAnnotation, ctrlKeyPoint, texts } = ctrlElement
    const pick = chance(seed)
    const first = poemEditorNames.map(contentOf)

    /** Selects words of one of the lines that are shown. */
    const selectWords = async () => {
      // Only lists that the present mode shows can be selected in.
      const names = shownEditors[data.getIn('classicalWorksState')]
      const name = names[pick(names.length)]
      const index = pick(data.getIn(name).length)
      const length = [...(data.getIn(name)[index].richText.text ?? '')].length
      // Deleting may have emptied the line, and then there is nothing to select.
      if (length === 0) return false
      const start = pick(length)
      // The selection never runs past the end: with 12 characters and a start at 10, its length is
      // 1 or 2.
      await select(index, start, 1 + pick(Math.min(length - start, 4)), name)
      return texts.selection !== undefined
    }
    // Marks are made with editing switched off, and the act is skipped if no words got selected.
    const mark = (action: () => void) => async () => {
      ctrlElement.changeEditStatus(false)
      if (await selectWords()) action()
    }
    const type = (key: string) => async () => {
      ctrlElement.changeEditStatus(true)
      await selectWords()
      // The editor takes keys only once it has this feature; a key pressed earlier could get lost.
      await expect.poll(() => texts.editor?.CurrentFeature.HasFeature('EditText')).toBe(true)
      await press(key)
    }
    // The order matters: a seed picks acts by their index, so adding, removing or moving one
    // changes what the seeds play.
    const acts = [
      mark(() => ctrlMask.addMaskData()),
      mark(() => ctrlMask.removeMaskData()),
      mark(() => ctrlAnnotation.addAnnotationData()),
      mark(() => ctrlAnnotation.removeAnnotationData()),
      mark(() => ctrlKeyPoint.addKeyPoint()),
      mark(() => ctrlKeyPoint.removeKeyPoint()),
      mark(() => ctrlAnnotation.annotationToggle({ ...texts.current!, annotationIndex: 0 })),
      type('x'),
      type('Backspace'),
      type('Enter'),
      async () => ctrlElement.switchMode(Object.values(ClassicalWorksState)[pick(3)]),
      async () => history.undo(),
    ]
    for (let step = 0; step < 25; step++) {
      await acts[pick(acts.length)]()
      // Comparing after every act lets a failure name the step at which the copies parted.
      for (const name of poemEditorNames)
        expect(contentOf(name), `step ${step}, ${name}`).toEqual(contentOf(twinOf[name]))
    }
    const last = poemEditorNames.map(contentOf)
    // If the last act was an undo, there are still steps to redo beyond this state. The count
    // tells where redoing has to stop.
    const steps = history.getUndoStackLength()
    while (history.getUndoStackLength() > 0) history.undo()
    expect(poemEditorNames.map(contentOf)).toEqual(first)
    while (history.getUndoStackLength() < steps) history.redo()
    expect(poemEditorNames.map(contentOf)).toEqual(last)
  })

test('marks that a stored page has in one view show in the other', async () => {
  const annotation: PoemLine['annotationData'][number] = {
    _type: 'AnnotationDataSaveInfo',
    startOffset: 0,
    length: 2,
    annotationEditor: {
      _type: 'AnnotationEditor',
      isVisible: false,
      editorWidth: 200,
      richText: createPoetryRichText({ text: '【床前】：' }),
    },
  }
  const line = lineOf('床前明月光')
  // The mask is in one list and the annotation in the other, and the second line is missing from
  // translationOriginalEditors.
  page = await showPoem([], {
    editors: [{ ...line, maskData: [maskOf(3, 2)] }, lineOf('疑是')],
    translationOriginalEditors: [{ ...line, annotationData: [annotation] }],
  })
  // The copies are joined some time after the page is shown; the arrival of the missing line tells
  // that it has happened.
  await expect.poll(() => page.data.getIn('translationOriginalEditors')).toHaveLength(2)
  for (const name of ['editors', 'translationOriginalEditors'] as const)
    expect(contentOf(name)).toMatchObject([{ masks: [[3, 2]], annotations: [[0, 2, '【床前】：']] }, { text: '疑是' }])
  // Joining must not leave a step that the teacher could undo.
  expect(page.history.getUndoStackLength()).toBe(0)
})

/**
 * The test above uses this too, which works because its body runs only after the module has been
 * evaluated.
 */
const maskOf = (startOffset: number, length = 1) => ({ _type: 'MaskDataSaveInfo', startOffset, length }) as const

// The columns are the masks in the clicked view, those in the other view, and what is left in the
// other view. In the second case the mask at 3 stays in the clicked view but isn't brought over,
// since the click didn't add it.
for (const [what, hidden, hiddenInOther, left] of [
  ['another word is hidden there', [0], [3], [3]],
  ['nothing is hidden there', [0, 3], [], []],
  ['the same word is hidden there, too', [0, 3], [0, 3], [3]],
] as const)
  test(`a click in a lesson uncovers one word, also in the other view: ${what}`, async () => {
    const lineWith = (offsets: readonly number[]) => ({
      ...lineOf('床前明月'),
      maskData: offsets.map((offset) => maskOf(offset)),
    })
    // The expectations need the copies to stay as stored in this mode. Joined on opening, the
    // first case would have 0 and 3 in both views, and 3 would be left in the clicked one.
    page = await showPoem([], {
      mode: 'play',
      editors: [lineWith(hidden)],
      translationOriginalEditors: [lineWith(hiddenInOther)],
    })
    page.ctrlElement.ctrlMask.hideMask({ editorName: 'editors', editorIndex: 0 }, 0)
    const offsets = (name: PoemEditorName) => page.rangesOf('maskData', name).map(([start]) => start)
    expect([offsets('editors'), offsets('translationOriginalEditors')]).toEqual([hidden.slice(1), left])
    // A single undo has to bring back both lists, so the click may be one step only.
    page.history.undo()
    expect([offsets('editors'), offsets('translationOriginalEditors')]).toEqual([hidden, hiddenInOther])
  })

test('marks in one view leave the words of the other alone, until words are written', async () => {
  page = await showPoem([], { editors: [lineOf('床前明月')], translationOriginalEditors: [lineOf('床前')] })
  const { ctrlElement, select, textsOf, rangesOf } = page
  const { ctrlMask, ctrlAnnotation, ctrlKeyPoint } = ctrlElement
  ctrlElement.switchMode(ClassicalWorksState.TranslationExpand)
  // The words 床前明月 and 床前 differ, so carryChange returns the copy untouched and no mark reaches
  // the other list.
  for (const mark of [
    () => ctrlMask.addMaskData(),
    () => ctrlKeyPoint.addKeyPoint(),
    () => ctrlAnnotation.addAnnotationData(),
  ]) {
    // Selected anew for each mark, as adding a mask clears the selection.
    await select(0, 0, 1, 'translationOriginalEditors')
    mark()
    expect(textsOf('editors')).toEqual(['床前明月'])
  }
  expect([rangesOf('maskData'), rangesOf('maskData', 'translationOriginalEditors')]).toEqual([[], [[0, 1]]])
  ctrlElement.changeEditStatus(true)
  await select(0, 1, 1, 'translationOriginalEditors')
  await expect.poll(() => ctrlElement.texts.editor?.CurrentFeature.HasFeature('EditText')).toBe(true)
  await press('x')
  // The x replaced 前. Written words, unlike marks, go over to the other copy as a whole, so 明月 is
  // gone there as well.
  expect(textsOf('editors')).toEqual(['床x'])
})
