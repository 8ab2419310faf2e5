/*
 * Runs the same scenario for each element type in a table of host calls: add an element to an
 * empty slide, move it by 50, then take both back. The key of an entry is the type's name as the
 * slide reports it, so a further type needs only one more entry. Each test works on a stage of its
 * own, which the hook closes afterwards.
 */
import { afterEach, expect, test } from 'vitest'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { V2EditElementAdapter } from '../V2EditElementAdapter'
import { hostStage } from './testing/hostStage'

/**
 * Does nothing until the first stage is open, so the hook works even when `hostStage` fails.
 */
let close = () => {}
afterEach(() => close())

/**
 * A data URL, so that no picture has to be fetched from a server.
 */
const picture = document.createElement('canvas').toDataURL()
const place = { x: 100, y: 100, width: 200, height: 200 }

/** What a host calls to get an element of each type. */
const additions: Record<string, (facades: V2EditElementAdapter) => Promise<unknown>> = {
  Text: ({ Text }) => Text.add({ ...place, text: '你好' }),
  PinyinCard: ({ Pinyin }) => Pinyin.add(place),
  HanziCard: ({ Hanzi }) => Hanzi.add(place),
  RuledPaper: ({ RuledPaper }) => RuledPaper.add(),
  EnglishWordCard: ({ EnglishWordCard }) => EnglishWordCard.addWordCard({ word: 'apple' } as never),
  Topic: ({ Topic }) => Topic.add('Organization'),
  Table: ({ Table }) => Table.add({ rowNum: 2, columnNum: 3 }),
  MathFormula: ({ MathFormula }) => MathFormula.add({ latexFormula: { formulas: [{ value: 'x^2' }] } }),
  ChemicalFormula: ({ ChemicalFormula }) =>
    ChemicalFormula.addChemicalFormula({ latexFormula: { formulas: ['H_2O'], foreground: '#000' } }),
  NoBookExperiment: ({ Experiment }) => Experiment.add({ thumbnail: picture, previewUrl: '/show', title: '实验' }),
  TeachingDrawingBoardCard: ({ DrawingBoard }) => DrawingBoard.add({ thumbUrl: picture, title: '画板' }),
  PhysicalGraph: ({ PhysicalGraph }) => PhysicalGraph.add({ thumbUrl: picture, EditUrl: '/edit', DisplayUrl: '/show' }),
  QuestionCard: ({ QuestionBank }) =>
    QuestionBank.add({
      questions: [{ question: picture, answer: picture, questionTypeName: '单选题', captureProportion: 0.75 }],
    }),
}

for (const [type, add] of Object.entries(additions))
  test(`a host adds, reads and moves an element of the type ${type}, each in one step`, async () => {
    const stage = await hostStage()
    close = stage.close
    const { facades, undo } = stage
    await add(facades)
    const [{ id }] = stage.models()
    // The new element must also be the only selected one.
    expect([stage.types(), stage.get(ISelectionService).getSelectedElementIds()]).toEqual([[type], [id]])
    await expect.poll(() => document.querySelector('.orvu-element-position')).toBeTruthy()

    const x = () => facades.common.getEditableProperty([{ id }])[0].x
    const before = x()!
    facades.common.setEditableProperty([{ id, x: before + 50 }])
    expect(x()).toBe(before + 50)
    // The first undo takes back the move alone, the second the element itself. Had either action
    // recorded two steps, one of these checks would fail.
    undo()
    expect(x()).toBe(before)
    undo()
    expect(stage.models()).toEqual([])
  })
