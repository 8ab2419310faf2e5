/*
 * Shows an alert while `navigator.onLine` is false, and renders nothing otherwise.
 */
import { useSyncExternalStore } from 'react'
import { OfflineIcon } from '../../../ui/icons'

/**
 * Declared outside the component so that React gets the same function on each render and does not
 * subscribe anew.
 */
function subscribe(onChange: () => void) {
  window.addEventListener('online', onChange)
  window.addEventListener('offline', onChange)
  return () => {
    window.removeEventListener('online', onChange)
    window.removeEventListener('offline', onChange)
  }
}

/** Covers what needs the service while the machine is offline. */
export function PoetryNetworkError() {
  const isOnline = useSyncExternalStore(subscribe, () => navigator.onLine)
  if (isOnline) return null
  return (
    <div className="network-error" role="alert">
      <OfflineIcon width={48} height={48} />
      无法连接服务器，请在网络通畅的情况下重试
    </div>
  )
}
