import { ColorPicker, Input, Modal } from 'antd'
import { useEffect, useState } from 'react'
import { chemicalFormulaCreator } from '../elements/chemical-formula/chemicalFormulaCreator'
import type { ChemicalFormulaModel } from '../elements/chemical-formula/ChemicalFormulaModel'
import { editChemicalFormula } from '../elements/chemical-formula/editChemicalFormula'
import { chemicalFormulaEditEvents, mathFormulaEditEvents } from '../elements/formula/formulaEditEvents'
import { mathmlToLatex } from '../elements/formula/mathmlToLatex'
import { editMathFormula } from '../elements/math-formula/editMathFormula'
import { mathFormulaCreator } from '../elements/math-formula/mathFormulaCreator'
import { Emitter } from '../kernel/base/Emitter'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { insertElement } from './toolbar/insertElement'

interface Formula {
  kind: 'math' | 'chemical'
  /** LaTeX, line by line. */
  text: string
  color: string
  /** None for a new formula. */
  id?: string
}

const samples: Record<Formula['kind'], Formula> = {
  math: { kind: 'math', text: 'x=\\frac{-b\\pm\\sqrt{b^2-4ac}}{2a}', color: '#000000' },
  chemical: { kind: 'chemical', text: '2H_2+O_2\\xrightarrow[]{点燃}2H_2O', color: '#000000' },
}

async function submit({ kind, text, color, id }: Formula) {
  const lines = text.split('\n').map((value) => ({ value }))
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

/** The editor that a host opens for formulas, in its simplest form. */
export function FormulaEditor() {
  const [formula, setFormula] = useState<Formula>()
  const [problem, setProblem] = useState('')
  useEffect(() => {
    const open = (next: Formula) => {
      setProblem('')
      setFormula(next)
    }
    const subscriptions = [
      newFormula.event((kind) => open(samples[kind])),
      mathFormulaEditEvents.onFormulaToEdit(({ modelId, mathML, color = '#000000' }) =>
        open({ kind: 'math', id: modelId, text: mathmlToLatex(mathML).join('\n'), color }),
      ),
      chemicalFormulaEditEvents.onFormulaToEdit((id) => {
        const { data } = serviceAccessor.modelService.getModelSync<ChemicalFormulaModel>(id)!
        const color = data.getIn('foreground')?.color ?? '#000000'
        open({ kind: 'chemical', id, text: mathmlToLatex(data.get('mathML')).join('\n'), color })
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [])

  if (!formula) return null
  const close = () => setFormula(undefined)
  const confirm = async () => {
    try {
      await submit(formula)
      close()
    } catch (error) {
      setProblem(String(error))
    }
  }
  return (
    <Modal
      open
      title={formula.kind === 'math' ? '公式' : '化学式'}
      width={480}
      okText={formula.id ? '更新' : '插入'}
      onOk={confirm}
      onCancel={close}
    >
      <Input.TextArea
        aria-label="公式"
        rows={4}
        value={formula.text}
        status={problem && 'error'}
        onChange={({ target }) => setFormula({ ...formula, text: target.value })}
      />
      <p role="alert" className="workbench-problem">
        {problem}
      </p>
      <ColorPicker
        showText
        disabledAlpha
        value={formula.color}
        onChange={(color) => setFormula({ ...formula, color: color.toHexString() })}
      />
    </Modal>
  )
}
