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
    const { richText, maskData, annotationData } = hideAnnotations(line)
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
    state = (state * 48271) % 2147483647
    return state % below
  }
}

for (const seed of [1, 2, 3])
  test(`both copies of the lines agree whatever is done to a page (${seed})`, async () => {
    page = await showPoem(['床前明月光，疑是地上霜。', '举头望明月，低头思故乡。'], { kind: seed % 2 ? 'shi' : 'wen' })
    const { ctrlElement, data, history, select } = page
    const { ctrlMask, ctrlAnnotation, ctrlKeyPoint, texts } = ctrlElement
    const pick = chance(seed)
    const first = poemEditorNames.map(contentOf)

    /** Selects words of one of the lines that are shown. */
    const selectWords = async () => {
      const names = shownEditors[data.getIn('classicalWorksState')]
      const name = names[pick(names.length)]
      const index = pick(data.getIn(name).length)
      const length = [...(data.getIn(name)[index].richText.text ?? '')].length
      if (length === 0) return false
      const start = pick(length)
      await select(index, start, 1 + pick(Math.min(length - start, 4)), name)
      return texts.selection !== undefined
    }
    const mark = (action: () => void) => async () => {
      ctrlElement.changeEditStatus(false)
      if (await selectWords()) action()
    }
    const type = (key: string) => async () => {
      ctrlElement.changeEditStatus(true)
      await selectWords()
      await expect.poll(() => texts.editor?.CurrentFeature.HasFeature('EditText')).toBe(true)
      await press(key)
    }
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
      for (const name of poemEditorNames)
        expect(contentOf(name), `step ${step}, ${name}`).toEqual(contentOf(twinOf[name]))
    }
    const last = poemEditorNames.map(contentOf)
    const steps = history.getUndoStackLength()
    while (history.getUndoStackLength() > 0) history.undo()
    expect(poemEditorNames.map(contentOf)).toEqual(first)
    while (history.getUndoStackLength() < steps) history.redo()
    expect(poemEditorNames.map(contentOf)).toEqual(last)
  })

test('marks that a stored page has in one view show in the other', async () => {
  const mask = { _type: 'MaskDataSaveInfo', startOffset: 3, length: 2 } as const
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
  page = await showPoem([], {
    editors: [{ ...line, maskData: [mask] }, lineOf('疑是')],
    translationOriginalEditors: [{ ...line, annotationData: [annotation] }],
  })
  await expect.poll(() => page.data.getIn('translationOriginalEditors')).toHaveLength(2)
  for (const name of ['editors', 'translationOriginalEditors'] as const)
    expect(contentOf(name)).toMatchObject([{ masks: [[3, 2]], annotations: [[0, 2, '【床前】：']] }, { text: '疑是' }])
  expect(page.history.getUndoStackLength()).toBe(0)
})
