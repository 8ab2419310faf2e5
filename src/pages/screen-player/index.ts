export { ScreenPlayer, type ScreenPlayerHandle, type ScreenPlayerProps } from './ScreenPlayer'
export { ScreenReceiveStatus } from './ScreenReceiver'
