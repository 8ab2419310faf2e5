import { useMemo, type ReactNode } from 'react'
import { layOutFormula } from '../typesetting/layOutFormula'
import { FormulaPicture } from './FormulaPicture'

export interface StaticFormulaProps {
  /** As stored. */
  mathML: string
  isUpright?: boolean
  /** In place of a formula that can't be shown. */
  failure: ReactNode
}

/** As large, and in the colour, as a text would be here. */
export default function StaticFormulaView({ mathML, isUpright, failure }: StaticFormulaProps) {
  const formula = useMemo(() => layOutFormula(mathML, { isUpright }), [mathML, isUpright])
  if (!formula) return <>{failure}</>
  const { width, height } = formula
  return <FormulaPicture formula={formula} width={`${width / 1000}em`} height={`${height / 1000}em`} />
}
