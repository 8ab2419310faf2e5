import { useState } from 'react'
import type { DeviceSelection } from '../../deviceSelection'
import { CustomCommandModal } from '../manual-commands/CustomCommandModal'
import { ManualCommandModal } from '../manual-commands/ManualCommandModal'
import { RemoteAppLaunchModal } from './RemoteAppLaunchModal'

interface RemoteAppLaunchFlowProps {
  selection: DeviceSelection
  onClose: () => void
}

/** Applications to pick, or a command to write or to take up again. */
export function RemoteAppLaunchFlow({ selection, onClose }: RemoteAppLaunchFlowProps) {
  const [view, setView] = useState<'applications' | 'custom' | 'history'>('applications')
  const goBack = () => setView('applications')
  if (view === 'custom') return <CustomCommandModal selection={selection} onClose={goBack} />
  if (view === 'history') return <ManualCommandModal selection={selection} onClose={goBack} />
  return (
    <RemoteAppLaunchModal
      selection={selection}
      onCustom={() => setView('custom')}
      onHistory={() => setView('history')}
      onClose={onClose}
    />
  )
}
