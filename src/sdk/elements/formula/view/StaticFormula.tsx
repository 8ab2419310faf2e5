/*
 * Shows a stored formula through a view that is imported on first use; `FormulaLoading` reports it
 * as loaded and shows `failure` on errors.
 */
import { lazy } from 'react'
import { FormulaLoading } from './FormulaLoading'
import type { StaticFormulaProps } from './StaticFormulaView'

const StaticFormulaView = lazy(() => import('./StaticFormulaView'))

/** A formula inside another element. */
export function StaticFormula({ elementId, ...formula }: StaticFormulaProps & { elementId: string }) {
  return (
    <FormulaLoading elementId={elementId} failure={formula.failure}>
      <StaticFormulaView {...formula} />
    </FormulaLoading>
  )
}
