import { Suspense, useContext, useEffect, useState, type ReactNode } from 'react'
import { ErrorBoundary } from 'react-error-boundary'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'

interface FormulaLoadingProps {
  /** The element that has the formula. It counts as loaded when the formula is drawn, or can't be. */
  elementId: string
  failure: ReactNode
  children: ReactNode
}

/** Around views that are loaded with the first formula, as the library behind them is large. */
export function FormulaLoading({ elementId, failure, children }: FormulaLoadingProps) {
  const { getLoaded } = useContext(ContainerLoadedContext)
  const isShadowCopy = useIsShadowCopy()
  const [reportLoaded] = useState(() => (isShadowCopy ? () => {} : getLoaded()))
  const report = () => reportLoaded(elementId)
  return (
    <ErrorBoundary fallback={<Shown onShow={report}>{failure}</Shown>}>
      <Suspense fallback={null}>
        <Shown onShow={report}>{children}</Shown>
      </Suspense>
    </ErrorBoundary>
  )
}

function Shown({ onShow, children }: { onShow(): void; children: ReactNode }) {
  // Only the first time counts.
  // oxlint-disable-next-line react/exhaustive-deps
  useEffect(onShow, [])
  return <>{children}</>
}
