import { lazy, type ComponentType } from 'react'
import type { ModelView } from '../../../kernel/ids/ComponentDescriptor'
import type { ElementModel } from '../../../model/ElementModel'
import { FormulaLoading } from './FormulaLoading'

/** The view of an element that is a formula, from a file of its own. `Failure` is shown when that can't be loaded. */
export function lazyFormulaElement(load: () => Promise<ModelView>, Failure: ComponentType): ModelView {
  const View = lazy(async () => ({ default: await load() }))
  return function FormulaElement({ model }: { model: ElementModel }) {
    return (
      <FormulaLoading elementId={model.id} failure={<Failure />}>
        <View model={model} />
      </FormulaLoading>
    )
  }
}
