import { type WindowCommands, windowChannel } from '@shared/channels/window'
import { clientOf } from './createClient'
import { createMainChannel } from './MainChannelClient'

const channel = createMainChannel(windowChannel.name)

/** The native window with this key, which for a child window is its frame name. Sends nothing by itself. */
export function getWindow(key: string): WindowCommands {
  return clientOf(channel, windowChannel, (operation) => `${key}--${operation}`)
}

/** The native window of this page. */
export const WindowProxy = { ...getWindow(''), getWindow }
