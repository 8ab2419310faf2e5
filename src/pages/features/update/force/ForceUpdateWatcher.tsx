import { useEffect, useState } from 'react'
import { showManualUpdateWindow } from '../manualUpdateWindow'
import { ForceUpdateModal } from './ForceUpdateModal'
import { watchUpdates } from './watchUpdates'

/** Reacts to news of updates for as long as the main window is there. */
export function ForceUpdateWatcher() {
  const [isForced, setForced] = useState(false)
  useEffect(() => watchUpdates(({ action }) => (action === 'force' ? setForced(true) : showManualUpdateWindow())), [])
  return isForced ? <ForceUpdateModal /> : null
}
