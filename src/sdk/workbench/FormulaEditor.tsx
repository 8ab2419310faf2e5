import { useEffect, useState, type FormEvent } from 'react'
import { recordStep } from '../editing/history/recordStep'
import { chemicalFormulaCreator } from '../elements/chemical-formula/chemicalFormulaCreator'
import type { ChemicalFormulaModel } from '../elements/chemical-formula/ChemicalFormulaModel'
import { editChemicalFormula } from '../elements/chemical-formula/editChemicalFormula'
import { chemicalFormulaEditEvents, mathFormulaEditEvents } from '../elements/formula/formulaEditEvents'
import { mathmlToLatex } from '../elements/formula/mathmlToLatex'
import { editMathFormula } from '../elements/math-formula/editMathFormula'
import { mathFormulaCreator } from '../elements/math-formula/mathFormulaCreator'
import { serviceAccessor } from '../kernel/di/serviceAccessor'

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
  const element = await (kind === 'math'
    ? mathFormulaCreator({ latexFormula: { formulas: lines, formulaColor: color } })
    : chemicalFormulaCreator({ latexFormula: { formulas: lines, foreground: color } }))
  recordStep(() => void serviceAccessor.slideService.addElements([element]))
}

/** The editor that a host opens for formulas, in its simplest form. */
export function FormulaEditor() {
  const [formula, setFormula] = useState<Formula>()
  const [problem, setProblem] = useState('')
  useEffect(() => {
    const open = (kind: Formula['kind'], id: string, mathML: string, color = '#000000') => {
      setProblem('')
      setFormula({ kind, id, text: mathmlToLatex(mathML).join('\n'), color })
    }
    const subscriptions = [
      mathFormulaEditEvents.onFormulaToEdit(({ modelId, mathML, color }) => open('math', modelId, mathML, color)),
      chemicalFormulaEditEvents.onFormulaToEdit((id) => {
        const { data } = serviceAccessor.modelService.getModelSync<ChemicalFormulaModel>(id)!
        open('chemical', id, data.get('mathML'), data.getIn('foreground')?.color)
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [])

  const confirm = async (event: FormEvent) => {
    event.preventDefault()
    try {
      await submit(formula!)
      setFormula(undefined)
    } catch (error) {
      setProblem(String(error))
    }
  }
  return (
    <>
      <button type="button" onClick={() => setFormula(samples.math)}>
        插入公式
      </button>
      <button type="button" onClick={() => setFormula(samples.chemical)}>
        插入化学式
      </button>
      {formula && (
        <form className="workbench-formula" onSubmit={(event) => void confirm(event)}>
          <textarea
            aria-label="公式"
            value={formula.text}
            onChange={({ target }) => setFormula({ ...formula, text: target.value })}
          />
          <input
            aria-label="公式颜色"
            value={formula.color}
            onChange={({ target }) => setFormula({ ...formula, color: target.value })}
          />
          <button type="submit">确定</button>
          <span role="alert">{problem}</span>
        </form>
      )}
    </>
  )
}
