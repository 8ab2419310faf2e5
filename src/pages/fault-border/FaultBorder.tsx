import { Children, type ComponentType, type ReactNode } from 'react'
import { ErrorBoundary, type FallbackProps } from 'react-error-boundary'
import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { logFault } from './logFault'

interface FaultBorderProps {
  children: ReactNode
  /** Leads the teacher out of a part that can't be drawn. */
  onFault?: () => void
  /** The part is tried again when this changes. */
  resetKey?: unknown
}

/** A part of a window that can't be drawn says so in its place, and the rest of the window goes on. */
export const FaultBorder = (props: FaultBorderProps) => <Border {...props} Failure={PartFailure} />

/** The same for each of the tools that stand in a row. */
export const ToolBorders = ({ children }: { children: ReactNode }) =>
  Children.map(children, (tool) => tool && <Border Failure={ToolFailure}>{tool}</Border>)

interface BorderProps extends FaultBorderProps {
  Failure: ComponentType<FallbackProps>
}

const Border = ({ Failure, onFault, resetKey, children }: BorderProps) => (
  <ErrorBoundary
    FallbackComponent={Failure}
    resetKeys={[resetKey]}
    onError={(error, info) => {
      logFault(error, info)
      onFault?.()
    }}
  >
    {children}
  </ErrorBoundary>
)

const PartFailure = ({ resetErrorBoundary }: FallbackProps) => (
  <Empty image={EmptyImage.empty} desc="页面出错了，请重新加载">
    <Button type="primary" onClick={resetErrorBoundary}>
      重新加载
    </Button>
  </Empty>
)

const ToolFailure = ({ resetErrorBoundary }: FallbackProps) => (
  <Button type="text" title="该工具出错了，点击重新加载" onClick={resetErrorBoundary}>
    重新加载
  </Button>
)
