import { Button, Input } from 'antd'
import type { TextAreaRef } from 'antd/es/input/TextArea'
import { useEffect, useRef, useState } from 'react'
import { chemicalFormulaCreator } from '../elements/chemical-formula/chemicalFormulaCreator'
import type { ChemicalFormulaModel } from '../elements/chemical-formula/ChemicalFormulaModel'
import { editChemicalFormula } from '../elements/chemical-formula/editChemicalFormula'
import {
  chemicalFormulaEditEvents,
  chemicalFormulaEditRequests,
  mathFormulaEditEvents,
} from '../elements/formula/formulaEditEvents'
import type { FormulaLine } from '../elements/formula/FormulaLine'
import { mathmlToLatex } from '../elements/formula/mathmlToLatex'
import { editMathFormula } from '../elements/math-formula/editMathFormula'
import type { MathFormulaModel } from '../elements/math-formula/MathFormulaModel'
import { mathFormulaCreator } from '../elements/math-formula/mathFormulaCreator'
import { Emitter } from '../kernel/base/Emitter'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { mediaInsertOptions } from '../kernel/media/mediaInsertOptions'
import { EntryDialog } from './EntryDialog'
import { adviceFor, FormulaPreview } from './FormulaPreview'
import { host } from './host'
import { SolidColorPicker } from './panels/SolidColorPicker'
import { insertElement } from './toolbar/insertElement'

interface Formula {
  kind: 'math' | 'chemical'
  /** LaTeX, line by line. */
  text: string
  color: string
  /** None for a new formula. */
  id?: string
  /** For a formula that is part of another element, such as an item of an activity. */
  take?(lines: FormulaLine[], color: string): Promise<void>
}

const samples: Record<Formula['kind'], Formula> = {
  math: { kind: 'math', text: 'x=\\frac{-b\\pm\\sqrt{b^2-4ac}}{2a}', color: '#000000' },
  chemical: { kind: 'chemical', text: '2H_2+O_2\\xrightarrow[]{点燃}2H_2O', color: '#000000' },
}

/** What the buttons write. The caret goes between the first braces. */
const pieces: Record<Formula['kind'], [name: string, latex: string][]> = {
  math: [
    ['分数', '\\frac{}{}'],
    ['根号', '\\sqrt{}'],
    ['上标', '^{}'],
    ['下标', '_{}'],
    ['向量', '\\vec{}'],
    ['方程组', '\\begin{cases}x+y=3\\\\x-y=1\\end{cases}'],
  ],
  chemical: [
    ['下标', '_{}'],
    ['上标', '^{}'],
    ['反应条件', '\\xlongequal[]{}'],
    ['可逆反应', '\\xrightleftharpoons[]{}'],
    ['沉淀', '↓'],
    ['气体', '↑'],
  ],
}

const latexOf = (mathML: string) => mathmlToLatex(mathML).join('\n')

async function submit({ kind, text, color, id, take }: Formula) {
  // A chemical formula has one line, however it was written.
  const written = kind === 'math' ? text.split('\n') : [text.replaceAll('\n', ' ')]
  const lines = written.map((value) => ({ value }))
  if (take) return take(lines, color)
  if (id && kind === 'math') return editMathFormula({ id, data: lines, formulaColor: color })
  if (id) return editChemicalFormula({ id, formulas: lines, formulaColor: color })
  await insertElement(
    kind === 'math'
      ? mathFormulaCreator({ latexFormula: { formulas: lines, formulaColor: color } })
      : chemicalFormulaCreator({ latexFormula: { formulas: lines, foreground: color } }),
  )
}

const newFormula = new Emitter<Formula['kind']>()

/** Opens the editor with a sample to change. */
export const writeFormula = (kind: Formula['kind']) => newFormula.fire(kind)

/** A new formula is as large as it is first drawn. One that is larger than the slide is fitted to it, as pictures are. */
function fitNewFormula(id: string) {
  const { elementService, modelService, slideService } = serviceAccessor
  const { data } = modelService.getModelSync<MathFormulaModel | ChemicalFormulaModel>(id)!
  if (!['MathFormula', 'ChemicalFormula'].includes(data.get('_type')) || data.get('originWidth')) return
  const { width, height } = data.getSome(['width', 'height'])
  const size = mediaInsertOptions.adjustSize(width, height)
  if (width - size.width < 1) return
  const slide = slideService.getSize()
  data.merge({ x: (slide.width - size.width) / 2, y: (slide.height - size.height) / 2 })
  elementService.updateSize(id, size)
}

/** The editor that a host opens for formulas, in its simplest form. */
export function FormulaEditor() {
  const [formula, setFormula] = useState<Formula>()
  const [problem, setProblem] = useState('')
  const field = useRef<TextAreaRef>(null)
  /** None any more once its dialog was left: the answer may come when the next formula is being written. */
  const submitted = useRef<Formula>()
  useEffect(() => {
    const open = (next: Formula) => {
      setProblem('')
      setFormula(next)
    }
    const subscriptions = [
      serviceAccessor.elementService.onElementResize(({ id }) => fitNewFormula(id)),
      newFormula.event((kind) => open(samples[kind])),
      mathFormulaEditEvents.onFormulaToEdit(({ modelId, mathML, color = '#000000', resultType }) => {
        const take: Formula['take'] = (data, formulaColor) =>
          host().editor.element.MathFormula.editElementFormula({ id: modelId, data, formulaColor })
        open({ kind: 'math', id: modelId, text: latexOf(mathML), color, take: resultType && take })
      }),
      chemicalFormulaEditRequests.onEdit(({ mathML, onFinish }) =>
        open({
          ...samples.chemical,
          text: latexOf(mathML),
          async take([line]) {
            const { chemicalLatexToMathML } = await import('../elements/chemical-formula/chemicalLatexToMathML')
            onFinish(chemicalLatexToMathML(line))
          },
        }),
      ),
      chemicalFormulaEditEvents.onFormulaToEdit((id) => {
        const { data } = serviceAccessor.modelService.getModelSync<ChemicalFormulaModel>(id)!
        const color = data.getIn('foreground')?.color ?? '#000000'
        open({ kind: 'chemical', id, text: latexOf(data.get('mathML')), color })
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [])

  if (!formula) return null
  const close = () => {
    submitted.current = undefined
    setFormula(undefined)
  }
  const confirm = async () => {
    // A double click would put two formulas onto the same place.
    if (submitted.current) return
    submitted.current = formula
    const isAwaited = () => submitted.current === formula
    try {
      await submit(formula)
      if (isAwaited()) close()
    } catch (error) {
      if (!isAwaited()) return
      submitted.current = undefined
      setProblem(adviceFor(error))
    }
  }
  const write = (latex: string) => {
    const area = field.current!.resizableTextArea!.textArea
    area.focus()
    const start = area.selectionStart
    // Like typed text, so that the field can undo it.
    document.execCommand('insertText', false, latex)
    const hole = latex.indexOf('{}')
    if (hole >= 0) area.setSelectionRange(start + hole + 1, start + hole + 1)
  }
  return (
    <EntryDialog
      title={formula.kind === 'math' ? '公式' : '化学式'}
      width={480}
      okText={formula.id ? '更新' : '插入'}
      onOk={confirm}
      onCancel={close}
    >
      <div className="workbench-formula-pieces">
        {pieces[formula.kind].map(([name, latex]) => (
          <Button key={name} size="small" onClick={() => write(latex)}>
            {name}
          </Button>
        ))}
      </div>
      <Input.TextArea
        ref={field}
        autoFocus
        aria-label="公式"
        rows={4}
        value={formula.text}
        status={problem && 'error'}
        // Whoever begins to write has no use for the sample.
        onFocus={({ target }) => formula.text === samples[formula.kind].text && target.select()}
        onChange={({ target }) => {
          setProblem('')
          setFormula({ ...formula, text: target.value })
        }}
      />
      {problem ? (
        <p role="alert" className="workbench-formula-preview workbench-problem">
          {problem}
        </p>
      ) : (
        <FormulaPreview formula={formula} />
      )}
      <SolidColorPicker showText value={formula.color} onPick={(color) => setFormula({ ...formula, color })} />
    </EntryDialog>
  )
}
