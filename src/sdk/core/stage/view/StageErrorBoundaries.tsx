import type { ReactNode } from 'react'
import { ErrorBoundary } from 'react-error-boundary'
import { errorClient } from '../../../kernel/monitor/errorClient'

const report = (error: unknown) => errorClient()?.captureException(error)

/** A slide that can't be drawn says so; the others still show. */
export function PageErrorBoundary({ children }: { children?: ReactNode }) {
  return (
    <ErrorBoundary onError={report} fallback={<div className="orvu-page-error">页面渲染出错</div>}>
      {children}
    </ErrorBoundary>
  )
}

/** One broken overlay takes its whole layer along, but neither the slide nor the other layer. */
export function PartErrorBoundary({ children }: { children?: ReactNode }) {
  return (
    <ErrorBoundary onError={report} fallback={<div className="orvu-part-error">部分渲染出错</div>}>
      {children}
    </ErrorBoundary>
  )
}
