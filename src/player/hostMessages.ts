import type { PlayerMessage, PlayerRequests } from '@shared/playerMessages'

/** The page has an origin of its own, so messages name that of the window around it. */
export function postToHost(message: PlayerMessage) {
  const hostOrigin = location.ancestorOrigins[0]
  if (hostOrigin) window.parent.postMessage(message, hostOrigin)
}

/** Hears one kind of message from the window around this page. */
export function onHostMessage<Type extends keyof PlayerRequests>(
  type: Type,
  callback: (data: PlayerRequests[Type]) => void,
) {
  const handleMessage = ({ source, data }: MessageEvent) => {
    if (source === window.parent && data?.type === type) callback(data.data)
  }
  window.addEventListener('message', handleMessage)
  return () => window.removeEventListener('message', handleMessage)
}
