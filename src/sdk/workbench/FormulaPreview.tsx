import { useEffect, useState } from 'react'
import type { FormulaLayout } from '../elements/formula/typesetting/layOutFormula'
import { FormulaPicture } from '../elements/formula/view/FormulaPicture'

interface WrittenFormula {
  kind: 'math' | 'chemical'
  /** LaTeX, line by line. */
  text: string
  color: string
}

/** What the typesetter finds wrong, and what to do about it. */
const mistakes: [found: RegExp, advice: string][] = [
  [/missing close brace/i, '缺少右花括号 }'],
  [/extra close brace/i, '多了一个右花括号 }'],
  [/missing argument for (\S+)/i, '$1 后面缺少内容'],
  [/double (?:exponent|subscript)/i, '同一处写了两个上标或下标，请用花括号分开'],
  [/\\left|\\right/i, '\\left 和 \\right 需要成对使用'],
  [/(?:missing|environment).*\\(?:begin|end)/i, '\\begin 和 \\end 需要成对使用'],
]

export function adviceFor(error: unknown): string {
  const message = String(error)
  for (const [found, advice] of mistakes) {
    const match = found.exec(message)
    if (match) return `公式有误：${advice.replace('$1', match[1])}`
  }
  return '公式有误，请检查后重试'
}

/** The picture that the slide will show. A large library draws it, which is loaded for the first one. */
async function draw({ kind, text }: WrittenFormula): Promise<FormulaLayout> {
  const { layOutFormula } = await import('../elements/formula/typesetting/layOutFormula')
  const isUpright = kind === 'chemical'
  const { latexLinesToMathML } = await import('../elements/formula/latexLinesToMathML')
  const { chemicalLatexToMathML } = await import('../elements/chemical-formula/chemicalLatexToMathML')
  const mathML = isUpright
    ? chemicalLatexToMathML(text)
    : latexLinesToMathML(text.split('\n').map((value) => ({ value })))
  const picture = layOutFormula(mathML, { isUpright })
  if (!picture) throw new Error('There is nothing to show of the formula.')
  return picture
}

/** Follows the text as it is written. */
export function FormulaPreview({ formula }: { formula: WrittenFormula }) {
  const { kind, text, color } = formula
  const [result, setResult] = useState<FormulaLayout | string>('')
  useEffect(() => {
    let isLatest = true
    const show = (next: FormulaLayout | string) => void (isLatest && setResult(next))
    if (text.trim()) draw({ kind, text, color }).then(show, (error) => show(adviceFor(error)))
    else show('')
    return () => void (isLatest = false)
  }, [kind, text, color])

  if (typeof result === 'string')
    return (
      <p role="status" className="workbench-formula-preview workbench-problem">
        {result}
      </p>
    )
  return (
    <div className="workbench-formula-preview" aria-label="预览">
      <FormulaPicture
        formula={result}
        width={`${result.width / 1000}em`}
        height={`${result.height / 1000}em`}
        color={color}
      />
    </div>
  )
}
