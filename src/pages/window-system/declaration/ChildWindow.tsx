import type { ReactNode } from 'react'
import type { ChildWindowProps } from '../types'
import { DomChildWindowView } from './DomChildWindowView'
import { NativeWindowMarker } from './NativeWindowMarker'
import { WindowProvider } from './WindowProvider'

/** Declares one child window. Everybody opens it by its key from then on. */
export function ChildWindow({ children, ...options }: ChildWindowProps & { children?: ReactNode }) {
  return (
    <WindowProvider initialState={{ options, key: options.cKey }}>
      {options.loadType === 'windowOpen' ? (
        <NativeWindowMarker {...options} />
      ) : (
        <DomChildWindowView {...options}>{children}</DomChildWindowView>
      )}
    </WindowProvider>
  )
}
