import { lazy, Suspense, useContext, useEffect, useState, type ComponentType, type ReactNode } from 'react'
import { ErrorBoundary } from 'react-error-boundary'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import type { ModelView } from '../../../core/registry/ComponentDescriptor'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'
import type { ElementModel } from '../../../model/ElementModel'

/**
 * The view of an element that is a formula. It is loaded with the first one, as the libraries behind it are large. The
 * element counts as loaded when its formula is drawn, or can't be.
 */
export function lazyFormulaElement(load: () => Promise<ModelView>, Failure: ComponentType): ModelView {
  const View = lazy(async () => ({ default: await load() }))
  return function FormulaElement({ model }: { model: ElementModel }) {
    const { getLoaded } = useContext(ContainerLoadedContext)
    const isShadowCopy = useIsShadowCopy()
    const [reportId] = useState(() => (isShadowCopy ? () => {} : getLoaded()))
    const report = () => reportId(model.id)
    return (
      <ErrorBoundary
        fallback={
          <Shown onShow={report}>
            <Failure />
          </Shown>
        }
      >
        <Suspense fallback={null}>
          <Shown onShow={report}>
            <View model={model} />
          </Shown>
        </Suspense>
      </ErrorBoundary>
    )
  }
}

function Shown({ onShow, children }: { onShow(): void; children: ReactNode }) {
  // Only the first time counts.
  // oxlint-disable-next-line react/exhaustive-deps
  useEffect(onShow, [])
  return <>{children}</>
}
