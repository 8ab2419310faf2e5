import { lazy, Suspense } from 'react'
import type { StaticFormulaProps } from './StaticFormulaView'

const StaticFormulaView = lazy(() => import('./StaticFormulaView'))

/** A formula inside another element. What draws it is loaded with the first one. */
export function StaticFormula(props: StaticFormulaProps) {
  return (
    <Suspense fallback={null}>
      <StaticFormulaView {...props} />
    </Suspense>
  )
}
